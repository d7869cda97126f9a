/*
 * Keeps the extra charges of a demo school and finds whom they concern and what was billed for
 * them. The audience of a charge decides which of its id lists audienceOf looks at, and only
 * active pupils are returned. Bills are not stored with the charge: billsOf finds them among the
 * school's invoices by the charge's id.
 */
import type { FEE_CHARGE_AUDIENCES, FEE_CHARGE_CATEGORIES } from '@/schemas';
import type { School } from '../area';
import { feesOf, type Invoice, type Santim } from './fees';
import { SPORTSWEAR } from './feesSoFar';
import { idOf } from './ids';
import { ago, daysAfter } from './moments';
import { perSchool } from './perSchool';
import { activeYear } from './years';

/** Money that families are asked for beside the fees. Its bills are invoices like any other. */
export interface FeeCharge {
  id: string;
  name: string;
  description: string | null;
  category: (typeof FEE_CHARGE_CATEGORIES)[number];
  /**
   * In santim, so 86250 is ETB 862.50.
   */
  amount: Santim;
  dueDate: string;
  academicYearId: string;
  audience: (typeof FEE_CHARGE_AUDIENCES)[number];
  /**
   * Read only when the audience is GRADE_LEVELS; the two lists below likewise serve only their own
   * audience.
   */
  gradeLevelIds: string[];
  sectionIds: string[];
  studentIds: string[];
  status: 'DRAFT' | 'SENT' | 'CANCELLED';
  sentAt: string | null;
  cancelReason: string | null;
}

export const chargesOf = perSchool<FeeCharge[]>(({ records, now }) => {
  const year = activeYear(records);
  // A charge must belong to an academic year, so without an active one there are none.
  if (!year) return [];
  const charge = (rest: Pick<FeeCharge, 'id' | 'name' | 'amount' | 'dueDate'> & Partial<FeeCharge>) => ({
    description: null,
    category: 'OTHER' as const,
    academicYearId: year.id,
    audience: 'SCHOOL' as const,
    gradeLevelIds: [],
    sectionIds: [],
    studentIds: [],
    status: 'DRAFT' as const,
    sentAt: null,
    cancelReason: null,
    ...rest,
  });
  // The first charge takes a shared id, so that invoices made elsewhere can point to it. The
  // second keeps the default DRAFT and has no sentAt.
  return [
    charge({
      id: SPORTSWEAR,
      name: 'Sportswear',
      description: 'A T-shirt and shorts. Collect them at the stores from the first of the month.',
      category: 'UNIFORM',
      amount: 86250,
      dueDate: daysAfter(now(), 15),
      audience: 'GRADE_LEVELS',
      gradeLevelIds: records.grades.filter(({ sequence }) => sequence === 9).map(({ id }) => id),
      status: 'SENT',
      sentAt: ago(now(), '6d 09:10'),
    }),
    charge({
      id: idOf('fee charge', 'museum'),
      name: 'Trip to the National Museum',
      category: 'TRIP',
      amount: 35000,
      dueDate: daysAfter(now(), 20),
      audience: 'SECTIONS',
      sectionIds: records.sections.filter(({ name }) => name === '7A').map(({ id }) => id),
    }),
  ];
});

/** The pupils that a charge is for and who are at the school now. */
export const audienceOf = (
  { records }: School,
  {
    audience,
    gradeLevelIds,
    sectionIds,
    studentIds,
  }: Pick<FeeCharge, 'audience' | 'gradeLevelIds' | 'sectionIds' | 'studentIds'>,
) =>
  records.pupils.filter(
    ({ id, gradeId, sectionId, status }) =>
      status === 'ACTIVE' &&
      {
        SCHOOL: true,
        GRADE_LEVELS: gradeLevelIds.includes(gradeId),
        SECTIONS: sectionIds.includes(sectionId),
        STUDENTS: studentIds.includes(id),
      }[audience],
  );

/**
 * Matches on the charge alone, whatever state an invoice is in. A charge that was never billed
 * gives an empty list.
 */
export const billsOf = (school: School, { id }: FeeCharge): Invoice[] =>
  feesOf(school).invoices.filter(({ chargeId }) => chargeId === id);
