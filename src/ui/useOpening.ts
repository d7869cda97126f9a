import { useEffect, useRef, useState, type RefObject } from 'react';

/**
 * A sheet starts afresh each time it opens, while its last content stays to be seen as it sinks: calls
 * `start` in the drawing pass in which it opens. Gives the number of the present opening, 0 while closed, so
 * that what began in one opening can tell whether it still concerns the sheet.
 */
export function useOpening(open: boolean, start: () => void): RefObject<number> {
  const [wasOpen, setWasOpen] = useState(false);
  if (open !== wasOpen) {
    setWasOpen(open);
    if (open) start();
  }

  const present = useRef(0);
  const count = useRef(0);
  useEffect(() => {
    present.current = open ? ++count.current : 0;
  }, [open]);
  return present;
}
