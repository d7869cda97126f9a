import { useSyncExternalStore } from 'react';
import { forgetAfterSession } from '@/client/forgetting';
import type { Marks } from '@/features/attendance/register';

/**
 * The marks of an open register. Each row listens for its own pupil's, so that a tap draws that row again and
 * not the page with its sixty.
 */
function keepMarks() {
  let marks: Marks = {};
  /** What the school was last known to have. */
  let known: Marks = {};
  /** What was set here and is not known to be at the school. */
  let unconfirmed: Marks = {};
  /** Who was marked only together with the whole class. */
  const inPassing = new Set<string>();
  const listeners = new Set<() => void>();
  const change = (next: Marks) => {
    marks = next;
    listeners.forEach(listener => listener());
  };
  return {
    now: () => marks,
    /**
     * Goes on with the marks that the school has recorded; what it has not confirmed lies over them. A mark for the whole
     * class gives way where a colleague has marked a pupil since.
     */
    begin: (recorded: Marks) => {
      const isOvertaken = (studentId: string) =>
        inPassing.has(studentId) && recorded[studentId] !== known[studentId];
      unconfirmed = Object.fromEntries(
        Object.entries(unconfirmed).filter(([studentId]) => !isOvertaken(studentId)),
      );
      known = recorded;
      change({ ...recorded, ...unconfirmed });
    },
    set: (changes: Marks, isForAll = false) => {
      for (const studentId of Object.keys(changes)) {
        if (!isForAll) inPassing.delete(studentId);
        else if (!unconfirmed[studentId]) inPassing.add(studentId);
      }
      unconfirmed = { ...unconfirmed, ...differing(changes, marks) };
      change({ ...marks, ...changes });
    },
    /** The school has these marks. */
    confirm: (held: Marks) => {
      known = { ...known, ...held };
      unconfirmed = differing(unconfirmed, held);
    },
    areConfirmed: () => Object.keys(unconfirmed).length === 0,
    watch: (listener: () => void) => {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}

const differing = (marks: Marks, from: Marks): Marks =>
  Object.fromEntries(Object.entries(marks).filter(([studentId, mark]) => mark !== from[studentId]));

export type MarksOnScreen = ReturnType<typeof keepMarks>;

/** By register. They outlive its page, so that a look at another class loses none before the school has them. */
const registers = new Map<string, MarksOnScreen>();
forgetAfterSession(() => registers.clear());

/** The marks to go on with. */
export function marksOf(registerId: string): MarksOnScreen {
  const marks = registers.get(registerId) ?? keepMarks();
  registers.set(registerId, marks);
  return marks;
}

/** What somebody reads in the marks; it is drawn again when that changes. */
export const useMarks = <Value>({ now, watch }: MarksOnScreen, read: (marks: Marks) => Value): Value =>
  useSyncExternalStore(watch, () => read(now()));
