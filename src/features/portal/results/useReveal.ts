import { useQueryClient } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { portal } from '@/client/endpoints/app';
import type { SubjectResult } from './results';

/** How far a new mark has been opened. */
export type RevealState = 'sealed' | 'counting' | 'done';

export type Reveal = ReturnType<typeof useReveal>;

/** New marks open one at a time, at the family's own pace. */
export function useReveal(studentId: string) {
  const cache = useQueryClient();
  const [states, setStates] = useState<Record<string, RevealState>>({});
  // A countdown may end at the very moment of a second press.
  const told = useRef(new Set<string>());

  /** Nothing for a mark that was opened on an earlier visit. */
  const stateOf = ({ id, isNew }: SubjectResult) => (isNew ? (states[id] ?? 'sealed') : undefined);
  const isHidden = (subject: SubjectResult) => /sealed|counting/.test(stateOf(subject) ?? '');
  const move = (id: string, state: RevealState) => setStates(now => ({ ...now, [id]: state }));

  const finish = ({ id }: SubjectResult) => {
    move(id, 'done');
    if (told.current.has(id)) return;
    told.current.add(id);
    // If the school doesn't hear of it, the mark arrives sealed the next time.
    portal.revealResults(studentId, [id]).then(
      () => {
        void cache.invalidateQueries({ queryKey: ['portal', 'dashboard'] });
        // Read anew at the next visit only: here the mark is still to be seen as new.
        void cache.invalidateQueries({ queryKey: ['portal', 'results', studentId], refetchType: 'none' });
      },
      () => {},
    );
  };

  return {
    stateOf,
    isHidden,
    countHidden: (subjects: readonly SubjectResult[]) => subjects.filter(isHidden).length,
    /** The next step of a mark that is still hidden. */
    press: (subject: SubjectResult) =>
      stateOf(subject) === 'sealed' ? move(subject.id, 'counting') : finish(subject),
    finish,
  };
}
