import { router } from 'expo-router';
import { useEffect, useState } from 'react';

/** For the page of a record that is deleted: what was still being written about it keeps nobody there. */
export function useDeleted() {
  const [isDeleted, setDeleted] = useState(false);
  // Only once the page has been drawn without its question does the way back stay free.
  useEffect(() => {
    if (isDeleted) router.back();
  }, [isDeleted]);
  return { isDeleted, leave: () => setDeleted(true) };
}
