import { useState } from 'react';

/** The last answer that came, for what stays to be seen until there is another, however the asking for that ends. */
export function useLatest<T>(answer: T | undefined): T | undefined {
  const [latest, setLatest] = useState(answer);
  if (answer !== undefined && answer !== latest) setLatest(answer);
  return answer ?? latest;
}
