import { groupedBy } from '@/ui/lists';
import type { Rider } from './route';
import type { Mark, OpenRun } from './run';
import { lastMarks, type Taps } from './taps';

const ONE_WAY = { MORNING: 'PICKUP_ONLY', AFTERNOON: 'DROP_ONLY' } as const;

export interface Register {
  /** Who rides this leg, stop by stop as the bus calls at them. */
  stops: [Rider, ...Rider[]][];
  /** The last mark of each child. */
  marks: ReadonlyMap<string, Mark>;
  /** Neither off the bus nor absent, or tapped as on board: the school may not have heard of it. */
  open: Rider[];
  /** Children who got on and have been taken off the route since: no row of theirs would say that they are on board. */
  unlisted: number;
}

export function registerOf(run: OpenRun, riders: readonly Rider[], taps: Taps = {}): Register {
  const { leg } = run;
  const onThisLeg = riders.filter(({ direction }) => direction === 'BOTH' || direction === ONE_WAY[leg]);
  const marks = lastMarks(run);
  for (const [id, tap] of Object.entries(taps)) if (tap?.isRecorded) marks.set(id, tap.event);
  const isOnBoard = (id: string) => marks.get(id) === 'BOARDED' || taps[id]?.event === 'BOARDED';
  const marked = new Set([...marks.keys(), ...Object.keys(taps)]);
  const stops = groupedBy(onThisLeg, ({ stop }) => stop.id).sort(([a], [b]) =>
    a.stop.pickupTime.localeCompare(b.stop.pickupTime),
  );
  const known = new Set(onThisLeg.map(({ student }) => student.id));
  return {
    // In the afternoon the bus comes from the other end.
    stops: leg === 'MORNING' ? stops : stops.reverse(),
    marks,
    open: onThisLeg.filter(({ student: { id } }) => !marks.has(id) || isOnBoard(id)),
    unlisted: [...marked].filter(id => !known.has(id) && isOnBoard(id)).length,
  };
}

export const unlistedLine = (count: number) => `${count} of them got on and then left this route’s list.`;
