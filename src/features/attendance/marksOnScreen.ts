import { useSyncExternalStore } from 'react';
import type { Marks } from '@/features/attendance/register';

/**
 * The marks of an open register. Each row listens for its own pupil's, so that a tap draws that row again and
 * not the page with its sixty.
 */
export function keepMarks(start: Marks) {
  let marks = start;
  const listeners = new Set<() => void>();
  return {
    now: () => marks,
    change: (next: Marks) => {
      marks = next;
      listeners.forEach(listener => listener());
    },
    watch: (listener: () => void) => {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}

export type MarksOnScreen = ReturnType<typeof keepMarks>;

/** What somebody reads in the marks; it is drawn again when that changes. */
export const useMarks = <Value>({ now, watch }: MarksOnScreen, read: (marks: Marks) => Value): Value =>
  useSyncExternalStore(watch, () => read(now()));
