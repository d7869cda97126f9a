/*
 * Turns the typed form of a bell schedule into the body that is sent, and describes the query that
 * lists a branch's schedules. The form works on TypedPeriod rows: STANDARD_DAY offers a ready set
 * and nextPeriod builds the row to append. readSchedule then returns either a sentence to show or
 * the finished body, so a caller tells the two apart by testing for a string.
 */
import type { Form } from '@/client/adapter';
import { timetable } from '@/client/endpoints/timetable';
import { isTime } from '@/ui/calendar';

export type PeriodKind = NonNullable<Form<'createBellSchedule'>['periods'][number]['kind']>;

export interface BellSchedule {
  id: string;
  name: string;
  teachingDays: number[];
  isDefault: boolean;
  periods?: unknown[] | null;
}

export const bellsQuery = (branchId: string) => ({
  queryKey: ['timetable', 'bells', branchId],
  queryFn: () => timetable.bellSchedules<{ items: BellSchedule[] }>(branchId),
});

export interface TypedPeriod {
  /** Tells the cards apart while periods are taken out. */
  key: number;
  label: string;
  startsAt: string;
  endsAt: string;
  kind: PeriodKind;
}

/**
 * After these three, nextPeriod gives key 4, the label "Period 3", since the break is not counted
 * as a lesson, and a start of 09:55.
 */
export const STANDARD_DAY: readonly TypedPeriod[] = [
  { key: 1, label: 'Period 1', startsAt: '08:00', endsAt: '08:45', kind: 'LESSON' },
  { key: 2, label: 'Period 2', startsAt: '08:50', endsAt: '09:35', kind: 'LESSON' },
  { key: 3, label: 'Break', startsAt: '09:35', endsAt: '09:55', kind: 'BREAK' },
];

/** The lesson that comes after these periods. */
export const nextPeriod = (periods: readonly TypedPeriod[]): TypedPeriod => ({
  key: Math.max(0, ...periods.map(({ key }) => key)) + 1,
  label: `Period ${periods.filter(({ kind }) => kind === 'LESSON').length + 1}`,
  startsAt: periods.at(-1)?.endsAt ?? '10:00',
  endsAt: '',
  kind: 'LESSON',
});

/** A period that is blank altogether doesn't count. */
export const isFilled = ({ label, startsAt, endsAt }: TypedPeriod) => !!(label + startsAt + endsAt).trim();

/** Without its name a period would be missing from the day. */
export const lacksName = (period: TypedPeriod) => isFilled(period) && !period.label.trim();

interface Typed {
  name: string;
  teachingDays: readonly number[];
  periods: readonly TypedPeriod[];
}

/** What the school is sent; where something is missing, what to say. */
export function readSchedule({ name, teachingDays, periods }: Typed) {
  // Blank rows go before the numbering, so sequence has no gaps: filled, blank, filled become 1
  // and 2. The key only tells rows apart on screen and is left out.
  const kept = periods
    .filter(isFilled)
    .map(({ key: _, ...period }, index) => ({ ...period, label: period.label.trim(), sequence: index + 1 }));
  if (name.trim().length < 2) return 'Give the schedule a name.';
  if (!teachingDays.length) return 'Choose at least one teaching day.';
  if (!kept.length) return 'A schedule needs at least one period.';
  if (periods.some(lacksName)) return 'Every period needs a label.';
  if (!kept.every(({ startsAt, endsAt }) => isTime(startsAt) && isTime(endsAt))) {
    return 'Times are written as 24-hour HH:MM, like 08:45.';
  }
  // The spread makes a copy because sort works in place and teachingDays is read-only.
  return { name: name.trim(), teachingDays: [...teachingDays].sort((a, b) => a - b), periods: kept };
}
