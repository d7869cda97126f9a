import { schoolClock, type AcademicYearStatus } from '@/domain';
import { find, type School } from '../area';
import { idOf } from './ids';
import type { Records } from './records';

export interface Term {
  id: string;
  name: string;
  sequence: number;
  startsOn: string;
  endsOn: string;
  /** Its marks are locked. */
  isLocked: boolean;
}

export interface AcademicYear {
  id: string;
  label: string;
  status: AcademicYearStatus;
  startsOn: string;
  endsOn: string;
  terms: Term[];
}

/**
 * The school year that `now` lies in and the one before it. The last term runs on until the next year begins,
 * so that the demo school is open whenever somebody starts it.
 */
export function yearsAround(now: Date): AcademicYear[] {
  const first = now.getUTCMonth() >= 8 ? now.getUTCFullYear() : now.getUTCFullYear() - 1;
  const terms = (start: number) =>
    (
      [
        [`${start}-09-01`, `${start}-11-13`],
        [`${start}-11-16`, `${start + 1}-01-29`],
        [`${start + 1}-02-01`, `${start + 1}-04-16`],
        [`${start + 1}-04-19`, `${start + 1}-08-31`],
      ] as const
    ).map(([startsOn, endsOn], index) => ({
      id: idOf('term', startsOn),
      name: `Term ${index + 1}`,
      sequence: index + 1,
      startsOn,
      endsOn,
      isLocked: endsOn < now.toISOString().slice(0, 10),
    }));
  const year = (start: number, status: AcademicYear['status']): AcademicYear => ({
    id: idOf('year', start),
    // The Ethiopian year that begins in September is eight behind.
    label: `${start - 7} E.C.`,
    status,
    startsOn: `${start}-09-01`,
    endsOn: `${start + 1}-08-31`,
    terms: terms(start),
  });
  return [year(first, 'ACTIVE'), year(first - 1, 'COMPLETED')];
}

export const activeYear = ({ years }: Records) => years.find(({ status }) => status === 'ACTIVE');

export const termsOf = ({ years }: Records) => years.flatMap(({ terms }) => terms);

export const termOf = (records: Records, id: string) => find(termsOf(records), id, 'term');

export const yearOf = ({ years }: Records, termId: string) =>
  years.find(({ terms }) => terms.some(({ id }) => id === termId))!;

/** The term that the school is in today; none in the holidays. */
export function presentTerm({ records, now }: School): Term | undefined {
  const { date } = schoolClock(records.school.timezone, now());
  return termsOf(records).find(({ startsOn, endsOn }) => startsOn <= date && date <= endsOn);
}
