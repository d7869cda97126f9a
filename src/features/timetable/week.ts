import type { Tone } from '@/ui/tone';

export const WEEKDAYS = [
  { value: 1, label: 'Mon' },
  { value: 2, label: 'Tue' },
  { value: 3, label: 'Wed' },
  { value: 4, label: 'Thu' },
  { value: 5, label: 'Fri' },
  { value: 6, label: 'Sat' },
  { value: 7, label: 'Sun' },
] as const;

export const dayLabel = (day: number) => WEEKDAYS.find(({ value }) => value === day)?.label ?? String(day);

export interface TimetableVersion {
  id: string;
  name: string;
  status: string;
  version: number;
  /** The day from which the school follows it. */
  effectiveFrom?: string | null;
  /** The campus it is for; none for the whole school. */
  branchId?: string | null;
}

export const TIMETABLE_STATUS_TONES: Partial<Record<string, Tone>> = {
  PUBLISHED: 'positive',
  DRAFT: 'caution',
};

/** One day of one period. */
export interface TimetableCell {
  dayOfWeek: number;
  free: boolean;
  slotId?: string | null;
  subject?: string | null;
  teacher?: string | null;
  className?: string | null;
  room?: string | null;
}

export interface TimetablePeriod {
  id: string;
  label: string;
  startsAt: string;
  endsAt: string;
  kind: string;
  cells: TimetableCell[];
}

/** The week of a class, or of the teacher who asks. */
export interface TimetableWeek {
  timetable: { status: string };
  days: { dayOfWeek: number; name: string }[];
  periods: TimetablePeriod[];
}

/** What a week holds on a day in a period. */
export const cellAt = (
  { periods }: Pick<TimetableWeek, 'periods'>,
  { bellPeriodId, dayOfWeek }: { bellPeriodId: string; dayOfWeek: number },
) => periods.find(({ id }) => id === bellPeriodId)?.cells.find(cell => cell.dayOfWeek === dayOfWeek);

/** The version a year opens on: what the school follows, else what is being prepared. */
export const versionToShow = (versions: readonly TimetableVersion[], chosen: string) =>
  versions.find(({ id }) => id === chosen) ??
  versions.find(({ status }) => status === 'PUBLISHED') ??
  versions.find(({ status }) => status === 'DRAFT') ??
  versions[0];

/** The phone's own day, from Monday as 1. */
const weekdayOf = (today: string) => ((new Date(`${today}T12:00`).getDay() + 6) % 7) + 1;

/** The chosen day, else today, else the first day of the week. */
export function dayToShow(
  { days }: Pick<TimetableWeek, 'days'>,
  chosen: number | undefined,
  today: string,
): number {
  const taught = days.map(({ dayOfWeek }) => dayOfWeek);
  return [chosen, weekdayOf(today)].find(day => day && taught.includes(day)) ?? taught[0] ?? 1;
}
