import { library, type LibraryLoan } from '@/client/endpoints/library';
import type { Tone } from '@/ui/tone';
import { humanise } from '@/ui/words';
import { borrowerName, type Borrower } from './labels';

/** A loan as the desk sees it. */
export interface DeskLoan extends LibraryLoan {
  /** None for a colleague. */
  student: Borrower | null;
}

export type LoanTab = 'loans' | 'overdue';

const QUERIES = { loans: { status: 'ON_LOAN' }, overdue: { overdueOnly: 'true' } };

export const loansQuery = (tab: LoanTab) => ({
  queryKey: ['library', 'loans', tab],
  queryFn: () => library.loans<{ items: DeskLoan[] }>(QUERIES[tab]),
});

/** All books that are out now, late or not. */
export async function readLoans(): Promise<DeskLoan[]> {
  const lists = await Promise.all([loansQuery('loans').queryFn(), loansQuery('overdue').queryFn()]);
  return lists.flatMap(({ items }) => items);
}

/** A loan as it stands now; nothing once the book is back. */
export const readLoan = async ({ id }: Pick<DeskLoan, 'id'>) =>
  (await readLoans()).find(loan => loan.id === id);

const TONES: Partial<Record<string, Tone>> = {
  ON_LOAN: 'accent',
  RETURNED: 'positive',
  DAMAGED: 'caution',
  LOST: 'critical',
};

export const loanStatus = ({ status, overdueDays }: LibraryLoan): { label: string; tone?: Tone } =>
  status === 'OVERDUE'
    ? { label: `${overdueDays} days late`, tone: 'critical' }
    : { label: humanise(status), tone: TONES[status] };

/** The loans that somebody looks for by the number in the book, its title or who has it. */
export function findLoans(loans: readonly DeskLoan[], typed: string): DeskLoan[] {
  const words = typed.toLowerCase().split(/\s+/).filter(Boolean);
  return loans.filter(({ copy, student }) => {
    const known = `${copy.accessionNumber} ${copy.item.title} ${borrowerName(student)}`.toLowerCase();
    return words.every(word => known.includes(word));
  });
}
