import { finance } from '@/client/endpoints/finance';
import type { IconName } from '@/ui/Icon';
import type { HueName } from '@/ui/tokens';

export type Standing = 'UNPAID' | 'PENDING' | 'PAID' | 'NOT_BILLED';

interface StandingColumn {
  value: Standing;
  label: string;
  /** How its figure at the top of the page looks, where it has one. */
  figure?: { icon: IconName; hue: HueName };
}

export const STANDING_COLUMNS: readonly StandingColumn[] = [
  { value: 'UNPAID', label: 'Unpaid', figure: { icon: 'warning', hue: 'rose' } },
  { value: 'PENDING', label: 'Being checked', figure: { icon: 'hourglass', hue: 'orange' } },
  { value: 'PAID', label: 'Paid up', figure: { icon: 'check', hue: 'green' } },
  { value: 'NOT_BILLED', label: 'Not billed' },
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

export const standingQuery = (column: Standing, gradeLevelId = '', search = '') => ({
  queryKey: ['finance', 'standing', column, gradeLevelId, search],
  queryFn: () => finance.standing<FeeStanding>({ status: column, gradeLevelId, search }),
});

export const classOf = ({ section, gradeLevel }: StandingRow) => section?.name ?? gradeLevel.name;
