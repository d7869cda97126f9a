import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { transport } from '@/client/endpoints/transport';
import { useChange } from '@/ui/useChange';
import { lastMarks, type Taps } from './register';
import type { Rider } from './route';
import { runQuery, touchedBy, type Mark, type OpenRun } from './run';

type Tap = { run: OpenRun; rider: Rider; event: Mark };

const subjectOf = (runId: string, studentId: string) => `${runId} ${studentId}`;

/**
 * The marks that somebody taps in the registers of a page. What the school has not confirmed outlives a register that
 * is closed: it may be the only sign that a child is in the bus.
 */
export function useMarks() {
  const cache = useQueryClient();
  const [taps, setTaps] = useState<Partial<Record<string, Taps>>>({});
  const keep = (runId: string, studentId: string, event?: Mark) =>
    setTaps(now => ({ ...now, [runId]: { ...now[runId], [studentId]: event } }));

  const change = useChange(
    ({ run, rider: { student, stop }, event }: Tap) => {
      keep(run.id, student.id, event);
      return transport.recordBoarding(run.id, { studentId: student.id, stopId: stop.id, event });
    },
    {
      touches: ({ run }) => touchedBy(run),
      failed: 'Not recorded',
      // Children get on faster than a bad line answers: each has their own mark under way.
      about: ({ run, rider }) => subjectOf(run.id, rider.student.id),
      onDone: (_, { run, rider: { student }, event }) => {
        keep(run.id, student.id);
        cache.setQueryData<OpenRun>(
          runQuery(run.id).queryKey,
          known => known && { ...known, boardings: [...known.boardings, { student, event }] },
        );
      },
    },
  );

  return {
    mark: change.run,
    isUnderWay: (runId: string, studentId: string) => change.isBusyWith(subjectOf(runId, studentId)),
    /** What was tapped in a run and is under way or without an answer. */
    tapsIn: (runId: string): Taps => taps[runId] ?? {},
    areAllSent: Object.values(taps).every(some => Object.values(some ?? {}).every(event => !event)),
    /** Forgets what the school turns out to have, and all of a run that has ended. */
    compare: (run: OpenRun) => {
      const marks = lastMarks(run);
      setTaps(now => ({
        ...now,
        [run.id]:
          run.status === 'IN_PROGRESS'
            ? Object.fromEntries(
                Object.entries(now[run.id] ?? {}).filter(([id, event]) => event !== marks.get(id)),
              )
            : undefined,
      }));
    },
  };
}

export type Marks = ReturnType<typeof useMarks>;
