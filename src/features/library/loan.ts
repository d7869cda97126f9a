import { library, type LibraryLoan } from '@/client/endpoints/library';
import { makeSure } from '@/client/unanswered';
import { humanise } from '@/ui/format';
import type { Tone } from '@/ui/tone';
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

/**
 * Lends a book, renews it or takes it back. Without an answer the books that are out say whether it was done: a second
 * press would renew a loan twice, or be refused for what has gone well.
 */
export const atTheDesk = <Answer>(
  step: () => Promise<Answer>,
  /** What the loans say of the step; nothing, if it was not done. */
  doneIn: (loans: readonly DeskLoan[]) => Answer | undefined,
): Promise<Answer> =>
  makeSure(step, async () => {
    const lists = await Promise.all([loansQuery('loans').queryFn(), loansQuery('overdue').queryFn()]);
    return doneIn(lists.flatMap(({ items }) => items));
  });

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
