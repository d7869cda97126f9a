import { COPY_CONDITIONS } from '@/schemas';
import { formatDate } from '@/ui/dates';
import { choicesOf } from '@/ui/lists';
import { nameOf } from '@/ui/names';
import { dotted } from '@/ui/words';

export const CONDITIONS = choicesOf(COPY_CONDITIONS);

export interface Borrower {
  firstName: string;
  lastName: string;
}

/** Who has a book. The desk knows pupils by name; a loan without one is a colleague's. */
export const borrowerName = (student: Borrower | null) => (student ? nameOf(student) : 'A member of staff');

export const dueLine = (accessionNumber: string, student: Borrower | null, dueOn: string) =>
  dotted(accessionNumber, borrowerName(student), `due ${formatDate(dueOn)}`);
