import { groupedBy } from '@/ui/lists';
import type { Rider } from './route';
import type { Mark, OpenRun } from './run';

const ONE_WAY = { MORNING: 'PICKUP_ONLY', AFTERNOON: 'DROP_ONLY' } as const;

export interface Register {
  /** Who rides this leg, stop by stop as the bus calls at them. */
  stops: [Rider, ...Rider[]][];
  /** The last mark of each child. */
  marks: ReadonlyMap<string, Mark>;
  /** Neither off the bus nor absent. */
  open: Rider[];
  /** Children who got on and have been taken off the route since: no row of theirs would say that they are on board. */
  unlisted: number;
}

export function registerOf({ leg, boardings }: OpenRun, riders: readonly Rider[]): Register {
  const onThisLeg = riders.filter(({ direction }) => direction === 'BOTH' || direction === ONE_WAY[leg]);
  const marks = new Map(boardings.map(({ student, event }) => [student.id, event]));
  const stops = groupedBy(onThisLeg, ({ stop }) => stop.id).sort(([a], [b]) =>
    a.stop.pickupTime.localeCompare(b.stop.pickupTime),
  );
  const known = new Set(onThisLeg.map(({ student }) => student.id));
  return {
    // In the afternoon the bus comes from the other end.
    stops: leg === 'MORNING' ? stops : stops.reverse(),
    marks,
    open: onThisLeg.filter(({ student }) => (marks.get(student.id) ?? 'BOARDED') === 'BOARDED'),
    unlisted: [...marks].filter(([id, mark]) => mark === 'BOARDED' && !known.has(id)).length,
  };
}

export const unlistedLine = (count: number) => `${count} of them got on and then left this route’s list.`;
