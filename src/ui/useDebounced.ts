import { useEffect, useState } from 'react';

/** Gives a value once it has stopped changing, so that a search is sent when the typing pauses. */
export function useDebounced<T>(value: T, delay = 300): T {
  const [settled, setSettled] = useState(value);
  useEffect(() => {
    const wait = setTimeout(() => setSettled(() => value), delay);
    return () => clearTimeout(wait);
  }, [value, delay]);
  return settled;
}
