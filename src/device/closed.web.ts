import { useLayoutEffect, useRef } from 'react';
import type { View } from 'react-native';

/** The browser has a word for it, which also stops the keys. */
export function useClosed(isClosed: boolean) {
  const ref = useRef<View>(null);
  useLayoutEffect(() => {
    (ref.current as unknown as HTMLElement).toggleAttribute('inert', isClosed);
  }, [isClosed]);
  return { ref };
}
