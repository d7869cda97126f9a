import type { Form } from '@/client/adapter';
import { transport } from '@/client/endpoints/transport';
import type { Tone } from '@/ui/tone';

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
  /** The moment at which this reading was asked for. */
  askedAt: number;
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
  queryFn: async (): Promise<OpenRun> => {
    const askedAt = nextMoment();
    return { ...(await transport.trip<Omit<OpenRun, 'askedAt'>>(id)), askedAt };
  },
});

let moments = 0;
/** Says what came first, also within one tick of a clock, and where somebody sets the clock back. */
export const nextMoment = () => (moments += 1);

/** Everything that a run's register is drawn from and counted in. */
export const touchedBy = ({ id, route }: Run) => [
  ['transport', 'trip', id],
  // The office may have put a child on this bus since it left.
  ['transport', 'manifest', route.id],
  ['transport', 'trips'],
];

export const carriedBy = ({ counts, boardingCount }: Run) => counts?.boarded ?? boardingCount ?? 0;
