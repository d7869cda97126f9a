import { useEffect, useRef, type RefObject } from 'react';
import { useOpenState } from '@/ui/useSheet';

/** Whether the sheet that is drawn with it is still open, for an answer that somebody has to see in it. */
export function useIsOpen(): Readonly<RefObject<boolean>> {
  const { isOpen } = useOpenState();
  const present = useRef(false);
  useEffect(() => {
    present.current = isOpen;
    return () => {
      present.current = false;
    };
  }, [isOpen]);
  return present;
}
