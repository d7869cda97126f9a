import { groupedBy } from '@/ui/lists';
import type { Rider } from './route';
import type { Mark, OpenRun } from './run';

const ONE_WAY = { MORNING: 'PICKUP_ONLY', AFTERNOON: 'DROP_ONLY' } as const;

/** What was tapped for a child and the school has not confirmed. */
export type Taps = Partial<Record<string, Mark>>;

export interface Register {
  /** Who rides this leg, stop by stop as the bus calls at them. */
  stops: [Rider, ...Rider[]][];
  /** The last mark of each child. */
  marks: ReadonlyMap<string, Mark>;
  /** Neither off the bus nor absent, or got on without the school having heard of it. */
  open: Rider[];
  /** Children who got on and have been taken off the route since: no row of theirs would say that they are on board. */
  unlisted: number;
}

export const lastMarks = ({ boardings }: OpenRun) =>
  new Map(boardings.map(({ student, event }) => [student.id, event]));

export function registerOf(run: OpenRun, riders: readonly Rider[], taps: Taps = {}): Register {
  const { leg } = run;
  const onThisLeg = riders.filter(({ direction }) => direction === 'BOTH' || direction === ONE_WAY[leg]);
  const marks = lastMarks(run);
  const stops = groupedBy(onThisLeg, ({ stop }) => stop.id).sort(([a], [b]) =>
    a.stop.pickupTime.localeCompare(b.stop.pickupTime),
  );
  const known = new Set(onThisLeg.map(({ student }) => student.id));
  return {
    // In the afternoon the bus comes from the other end.
    stops: leg === 'MORNING' ? stops : stops.reverse(),
    marks,
    open: onThisLeg.filter(({ student: { id } }) =>
      [marks.get(id) ?? 'BOARDED', taps[id]].includes('BOARDED'),
    ),
    unlisted: [...marks].filter(([id, mark]) => mark === 'BOARDED' && !known.has(id)).length,
  };
}

export const unlistedLine = (count: number) => `${count} of them got on and then left this route’s list.`;
