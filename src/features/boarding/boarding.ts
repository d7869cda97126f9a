/*
 * Holds the query definitions and status rules that the boarding screens share. Keeping each key
 * beside its fetch lets a component subscribe to a query or call its queryFn for a fresh read. The
 * keys for passes and visits extend HOSTELS, so a prefix match on it covers them; the rooms key
 * doesn't, and needs the wider "wellbeing" prefix.
 */
import {
  wellbeing,
  type Hostel,
  type HostelLeave,
  type HostelRoom,
  type HostelVisit,
} from '@/client/endpoints/wellbeing';
import type { Tone } from '@/ui/tone';
import { humanise } from '@/ui/words';

/** The houses, the out passes and the visitors books: their keys all begin like this. */
export const HOSTELS = ['wellbeing', 'hostels'];

export const housesQuery = {
  queryKey: HOSTELS,
  queryFn: () => wellbeing.hostels<{ items: Hostel[] }>(),
};
/** Whoever sleeps in a room, and in which bed. */
interface Resident {
  allocationId: string;
  student: { id: string; firstName: string; lastName: string };
  bedNumber?: string | null;
  startsOn: string;
}
export const roomsQuery = ({ id }: Hostel) => ({
  queryKey: ['wellbeing', 'hostel', id],
  queryFn: async () =>
    (await wellbeing.hostel<{ rooms: (HostelRoom & { residents: Resident[] })[] }>(id)).rooms,
});

export const passesQuery = {
  queryKey: [...HOSTELS, 'leaves'],
  queryFn: () => wellbeing.leaves<{ items: HostelLeave[] }>(),
};
/**
 * openOnly is part of the key, so the open visits and the full book are cached as separate lists.
 */
export const visitsQuery = (houseId: string, openOnly: boolean) => ({
  queryKey: [...HOSTELS, houseId, 'visits', openOnly],
  queryFn: () => wellbeing.hostelVisits<{ items: HostelVisit[]; stillInside?: number }>(houseId, openOnly),
});

export const isOverdue = ({ status }: HostelLeave) => status === 'OVERDUE';
export const isOut = (pass: HostelLeave) => pass.status === 'DEPARTED' || isOverdue(pass);

const TONES: Partial<Record<string, Tone>> = {
  REQUESTED: 'accent',
  APPROVED: 'positive',
  DEPARTED: 'caution',
  RETURNED: 'positive',
  OVERDUE: 'critical',
};
/**
 * A status missing from TONES, such as REFUSED, gets the neutral tone.
 */
export const passStatus = (status: string) => ({
  label: humanise(status),
  tone: TONES[status] ?? 'neutral',
});
