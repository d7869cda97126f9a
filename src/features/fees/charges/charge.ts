import { finance } from '@/client/endpoints/finance';
import type { FEE_CHARGE_AUDIENCES, FEE_CHARGE_CATEGORIES } from '@/schemas/finance';
import { formatDate } from '@/ui/dates';
import { sumOf } from '@/ui/money';
import type { PillProps } from '@/ui/Pill';

export type ChargeCategory = (typeof FEE_CHARGE_CATEGORIES)[number];
export type ChargeAudience = (typeof FEE_CHARGE_AUDIENCES)[number];

/** Money asked of families on top of fees, as the list has it. Amounts are decimal texts of Birr. */
export interface FeeCharge {
  id: string;
  name: string;
  /** The note to families. */
  description: string | null;
  category: ChargeCategory;
  /** For each pupil. */
  amount: string;
  dueDate: string;
  academicYearId: string;
  audience: ChargeAudience;
  gradeLevelIds: string[];
  sectionIds: string[];
  studentIds: string[];
  /** In the order of the ids. */
  audienceNames: string[];
  status: 'DRAFT' | 'SENT' | 'CANCELLED';
  sentAt: string | null;
  cancelReason: string | null;
  progress: {
    billed: number;
    paid: number;
    pending: number;
    unpaid: number;
    collected: string;
    expected: string;
  };
}

export interface ChargeBill {
  invoiceId: string;
  student: { name: string; studentNumber: string };
  gradeLevel: string;
  section: string;
  standing: string;
}

export const chargesQuery = (yearId: string | undefined) => ({
  queryKey: ['finance', 'charges', yearId],
  queryFn: () => finance.charges<{ items: FeeCharge[] }>({ academicYearId: yearId }),
});

/** In the order in which they are offered. */
export const CATEGORIES: Record<ChargeCategory, string> = {
  EVENT: 'Event',
  UNIFORM: 'Uniform',
  SPORT: 'Sport',
  TRIP: 'Trip',
  MATERIALS: 'Books and materials',
  EXAM: 'Exam',
  OTHER: 'Other',
};

export const AUDIENCES: Record<ChargeAudience, string> = {
  SCHOOL: 'School',
  GRADE_LEVELS: 'Grades',
  SECTIONS: 'Classes',
  STUDENTS: 'Students',
};

export const CHARGE_STATUS: Record<FeeCharge['status'], PillProps> = {
  SENT: { label: 'Sent', tone: 'accent' },
  DRAFT: { label: 'Draft', tone: 'neutral' },
  CANCELLED: { label: 'Cancelled', tone: 'critical' },
};

export const BILL_STANDING: Partial<Record<string, PillProps>> = {
  PAID: { label: 'Paid', tone: 'positive' },
  PENDING: { label: 'To check', tone: 'caution' },
  UNPAID: { label: 'Not paid', tone: 'neutral' },
  CANCELLED: { label: 'Cancelled', tone: 'critical' },
};

/** "Uniform · due 9 December 2026" */
export const kindAndDue = ({ category, dueDate }: FeeCharge, between = ' · due ') =>
  (CATEGORIES[category] ?? category) + between + formatDate(dueDate);

/** What the listed charges have brought in, and what is still to come, in Birr. */
export function totalsOf(charges: readonly FeeCharge[]) {
  const collectedBy = (some: readonly FeeCharge[]) => sumOf(some.map(({ progress }) => progress.collected));
  const sent = charges.filter(({ status }) => status === 'SENT');
  const expected = sumOf(sent.map(({ progress }) => progress.expected));
  return { collected: collectedBy(charges), toCollect: Math.max(0, expected - collectedBy(sent)) };
}
