import type { AttendanceStatus } from '@/domain/attendance';
import type { Tone } from '@/ui/tone';

/** The marks a pupil can have in a register, in the order in which people are offered them. */
export const REGISTER_MARKS = [
  { value: 'PRESENT', label: 'register.present', tone: 'positive' },
  { value: 'ABSENT', label: 'register.absent', tone: 'critical' },
  { value: 'LATE', label: 'register.late', tone: 'caution' },
  { value: 'EXCUSED', label: 'register.excused', tone: 'accent' },
  { value: 'SICK', label: 'register.sick', tone: 'accent' },
  { value: 'EARLY_DEPARTURE', label: 'register.earlyDeparture', tone: 'caution' },
] as const satisfies readonly { value: AttendanceStatus; label: string; tone: Tone }[];

type RegisterMark = (typeof REGISTER_MARKS)[number];

/** How to name and colour a mark; nothing for a status that is none of them. */
export const statusOf = (status: string | null | undefined): RegisterMark | undefined =>
  REGISTER_MARKS.find(({ value }) => value === status);
