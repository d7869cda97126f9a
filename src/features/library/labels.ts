import { COPY_CONDITIONS } from '@/schemas';
import { dotted, formatDate, humanise } from '@/ui/format';

export const CONDITIONS = COPY_CONDITIONS.map(value => ({ value, label: humanise(value) }));

/** Why an amount is not taken as it stands. */
export const AMOUNT_PROBLEM = 'Use an amount such as 350 or 350.50.';

export interface Borrower {
  firstName: string;
  lastName: string;
}

/** Who has a book. The desk knows pupils by name; a loan without one is a colleague's. */
export const borrowerName = (student: Borrower | null) =>
  student ? `${student.firstName} ${student.lastName}` : 'A member of staff';

export const dueLine = (accessionNumber: string, student: Borrower | null, dueOn: string) =>
  dotted(accessionNumber, borrowerName(student), `due ${formatDate(dueOn)}`);
