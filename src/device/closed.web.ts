import { useLayoutEffect, type RefObject } from 'react';
import type { View } from 'react-native';

/** The browser has a word for it, which also stops the keys. */
export function useClosed(view: RefObject<View | null>, isClosed: boolean) {
  useLayoutEffect(() => {
    (view.current as unknown as HTMLElement).toggleAttribute('inert', isClosed);
  }, [view, isClosed]);
}
