import type { Tone } from '@/ui/tone';

export type Standing = 'UNPAID' | 'PENDING' | 'PAID' | 'NOT_BILLED';

export const STANDING_COLUMNS: readonly { value: Standing; label: string; tone: Tone }[] = [
  { value: 'UNPAID', label: 'Unpaid', tone: 'critical' },
  { value: 'PENDING', label: 'Being checked', tone: 'caution' },
  { value: 'PAID', label: 'Paid up', tone: 'positive' },
  { value: 'NOT_BILLED', label: 'Not billed', tone: 'neutral' },
];

/** How one pupil’s fees stand. Amounts are decimal texts of Birr. */
export interface StandingRow {
  student: { id: string; fullName: string; studentNumber: string };
  section?: { name: string } | null;
  gradeLevel: { name: string };
  standing: Standing;
  periodsPaid: number;
  periodsTotal: number;
  owedPeriods: string[];
  daysOverdue: number;
  lastRemindedAt?: string | null;
  /** Without a login a family gets no reminder. */
  familyAccounts: number;
  owedNow: string;
  /** What falls due next. */
  next?: { amount: string } | null;
}

export interface FeeStanding {
  academicYear: { label: string };
  counts: Record<Standing, number>;
  owedTotal: string;
  byGrade: { gradeLevel: { id: string; name: string }; counts: { UNPAID: number } }[];
  /** The pupils of the column that was asked for. */
  items: StandingRow[];
}

export const classOf = ({ section, gradeLevel }: StandingRow) => section?.name ?? gradeLevel.name;
