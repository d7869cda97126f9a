import { useState } from 'react';
import { transport } from '@/client/endpoints/transport';
import { useChange } from '@/ui/useChange';
import type { Rider } from './route';
import { nextMoment, touchedBy, type Mark, type OpenRun } from './run';
import { tapsBeside, type Tap, type Taps } from './taps';

/**
 * The marks that somebody taps in the registers of a page. They outlive a register that is closed: a tap may be the only
 * sign that a child is in the bus.
 */
export function useMarks() {
  const [taps, setTaps] = useState<Partial<Record<string, Taps>>>({});

  const change = useChange(
    async ({ run, rider: { student, stop }, event }: { run: OpenRun; rider: Rider; event: Mark }) => {
      const keep = (tap: Tap) =>
        setTaps(now => ({ ...now, [run.id]: { ...now[run.id], [student.id]: tap } }));
      const call = transport.recordBoarding(run.id, { studentId: student.id, stopId: stop.id, event });
      const end = (isRecorded: boolean) => keep({ event, isRecorded, endedAt: nextMoment() });
      keep({ event, call });
      call.then(
        () => end(true),
        () => end(false),
      );
      await call;
    },
    {
      touches: ({ run }) => touchedBy(run),
      failed: 'Not recorded',
      // Children get on faster than a bad line answers: each has their own mark under way.
      about: ({ run, rider }) => `${run.id} ${rider.student.id}`,
    },
  );

  return {
    mark: change.run,
    tapsIn: (runId: string): Taps => taps[runId] ?? {},
    areAllRecorded: Object.values(taps).every(some =>
      Object.values(some ?? {}).every(tap => tap?.isRecorded),
    ),
    /** The school's register was read. */
    compare: (run: OpenRun) => setTaps(now => ({ ...now, [run.id]: tapsBeside(run, now[run.id] ?? {}) })),
  };
}

export type Marks = ReturnType<typeof useMarks>;
