import { useEffect, useRef, type RefObject } from 'react';

/** Whether what is drawn with it is still there, for the end of something that takes a while. */
export function useIsShown(): Readonly<RefObject<boolean>> {
  const isShown = useRef(false);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);
  return isShown;
}
