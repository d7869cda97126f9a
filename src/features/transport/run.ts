import type { Form } from '@/client/adapter';
import { transport } from '@/client/endpoints/transport';
import { groupedBy } from '@/ui/lists';
import type { Tone } from '@/ui/tone';
import type { Rider } from './route';

export type Leg = Form<'startTrip'>['leg'];
export type Mark = Form<'recordBoarding'>['event'];

/** One journey of a route's bus. */
export interface Run {
  id: string;
  route: { id: string; name: string };
  leg: Leg;
  runOn: string;
  vehicle?: { registration: string } | null;
  status: string;
  startedAt?: string | null;
  counts?: { boarded: number; alighted: number; absent: number } | null;
  /** How many it carried, where the list leaves out the counts. */
  boardingCount?: number | null;
}

/** A run with its register. */
export interface OpenRun extends Run {
  counts: NonNullable<Run['counts']>;
  incidentNote?: string | null;
  /** In the order in which they were marked. */
  boardings: { student: { id: string }; event: Mark }[];
}

export const LEGS: readonly { value: Leg; label: string }[] = [
  { value: 'MORNING', label: 'Morning' },
  { value: 'AFTERNOON', label: 'Afternoon' },
];

export const MARKS: readonly { value: Mark; label: string; tone: 'accent' | 'positive' | 'caution' }[] = [
  { value: 'BOARDED', label: 'On', tone: 'accent' },
  { value: 'ALIGHTED', label: 'Off', tone: 'positive' },
  { value: 'ABSENT', label: 'Absent', tone: 'caution' },
];

export const STATUS_TONES: Partial<Record<string, Tone>> = { IN_PROGRESS: 'accent', COMPLETED: 'positive' };

export const runsQuery = (runOn: string, routeId = '') => ({
  queryKey: ['transport', 'trips', runOn, routeId],
  queryFn: () => transport.trips<{ items: Run[] }>({ runOn, routeId: routeId || undefined }),
});
export const runQuery = (id: string) => ({
  queryKey: ['transport', 'trip', id],
  queryFn: () => transport.trip<OpenRun>(id),
});

/** Everything that a run's register is drawn from and counted in. */
export const touchedBy = (runId: string) => [
  ['transport', 'trip', runId],
  ['transport', 'trips'],
];

export const carriedBy = ({ counts, boardingCount }: Run) => counts?.boarded ?? boardingCount ?? 0;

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
