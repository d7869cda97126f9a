/*
 * Runs a school library: titles with their copies, loans, requests for books and reports of lost
 * ones, all in lists that the methods of one object share. The states of a copy, a loan and a hold
 * depend on each other, so issue, takeBack, serveNext and release change them together. A copy
 * returned in order goes straight to the first approved request for its title that still waits for
 * one. A loan counts as late only once its status is OVERDUE, which age sets, and lost books are
 * billed through the school's fees.
 */
import { randomUUID } from 'node:crypto';
import type { Form } from '@/client/adapter';
import { find, refuse, type School } from '../area';
import { feesOf, type Santim } from './fees';
import { idOf } from './ids';
import { fillShelves } from './libraryShelves';
import { daysAfter } from './moments';
import { perSchool } from './perSchool';
import { activeYear } from './years';

export interface Shelf {
  id: string;
  name: string;
  description?: string;
}

/** What the catalogue says of a book; its copies stand by themselves. */
export interface Title {
  id: string;
  title: string;
  subtitle: string | null;
  author: string | null;
  publisher: string | null;
  publishedYear: number | null;
  isbn: string | null;
  kind: string;
  categoryId: string | null;
  classification: string | null;
  summary: string | null;
  subjects: string[];
  gradeLevelIds: string[];
  digitalUrl: string | null;
  createdAt: string;
}

export interface Copy {
  id: string;
  titleId: string;
  accessionNumber: string;
  status: 'AVAILABLE' | 'ON_LOAN' | 'RESERVED' | 'LOST' | 'WITHDRAWN' | 'REPAIR';
  condition: string;
  section: string | null;
  shelf: string | null;
  row: string | null;
  acquiredOn: string | null;
  cost: string | null;
}

export interface Loan {
  id: string;
  copyId: string;
  /** A pupil, or somebody who works here. */
  borrowerId: string;
  status: 'ON_LOAN' | 'OVERDUE' | 'RETURNED' | 'DAMAGED' | 'LOST';
  dueOn: string;
  renewalCount: number;
}

/** A pupil has asked for a book. */
export interface Hold {
  id: string;
  titleId: string;
  pupilId: string;
  status: 'PENDING' | 'APPROVED' | 'DECLINED' | 'CANCELLED' | 'COLLECTED' | 'EXPIRED';
  requestedFrom: string;
  requestedUntil: string;
  note: string | null;
  decisionNote: string | null;
  /** The copy that waits at the desk, and since when. */
  copyId: string | null;
  /**
   * Set by serveNext together with copyId and cleared with it by release.
   */
  readyAt: string | null;
}

/** A pupil cannot find a borrowed book. */
export interface Loss {
  id: string;
  loanId: string;
  reportedAt: string;
  reportedNote: string | null;
  decisionNote: string | null;
  isWrittenOff: boolean;
  /** What the family was billed for it. */
  invoiceId: string | null;
}

const DEFAULT_RULES = {
  studentLoanDays: 14,
  staffLoanDays: 30,
  studentLoanLimit: 3,
  staffLoanLimit: 10,
  maxRenewals: 2,
  finePerDay: '0',
  fineCeiling: '0',
  graceDays: 0,
  reservationHoldDays: 3,
};

/**
 * A late loan is still out, so it counts toward the borrower's limit.
 */
export const isOut = ({ status }: Loan) => status === 'ON_LOAN' || status === 'OVERDUE';
export const isHeld = ({ status }: Copy) => status !== 'LOST' && status !== 'WITHDRAWN';

/** The library's books: the desk writes them, pupils and families read their part. */
export class LibraryBooks {
  shelves: Shelf[] = [];
  readonly titles: Title[] = [];
  readonly copies: Copy[] = [];
  readonly loans: Loan[] = [];
  readonly holds: Hold[] = [];
  readonly losses: Loss[] = [];
  readonly rules = { ...DEFAULT_RULES };
  /**
   * The same objects as in copies, grouped by title; a copy added without addCopies would be
   * missing here and never be put aside for a hold.
   */
  private readonly byTitle = new Map<string, Copy[]>();

  constructor(private readonly school: School) {}

  get today() {
    return daysAfter(this.school.now(), 0);
  }

  copiesOf = (titleId: string): readonly Copy[] => this.byTitle.get(titleId) ?? [];
  loanOf = (copyId: string) => this.loans.find(loan => loan.copyId === copyId && isOut(loan));
  titleOf = (copyId: string) => find(this.titles, find(this.copies, copyId).titleId);
  /**
   * Whole days, since both are dates without a time: due on the 3rd and read on the 10th gives 7.
   * A loan that is not marked OVERDUE gives 0.
   */
  lateness = ({ status, dueOn }: Loan) =>
    status === 'OVERDUE' ? (Date.parse(this.today) - Date.parse(dueOn)) / 86_400_000 : 0;

  /** Puts copies on the shelf, each with the next number of the year in which they came. */
  addCopies(titleId: string, { count, ...copy }: Partial<Copy> & { count: number }) {
    // Only the leading digits count, so a label such as 2019/20 gives 2019.
    const year = Number.parseInt(activeYear(this.school.records)?.label ?? '2019', 10);
    const added = Array.from({ length: count }, (_, index): Copy => {
      // The copies are stored after all are made, so index supplies the steps between: with 120 on
      // file, two more get 00121 and 00122. The count runs over all titles, and taking copies out
      // of the list would give a number twice.
      const accessionNumber = `BK-${year}-${String(this.copies.length + index + 1).padStart(5, '0')}`;
      return {
        status: 'AVAILABLE',
        condition: 'GOOD',
        section: null,
        shelf: null,
        row: null,
        acquiredOn: this.today,
        cost: null,
        ...copy,
        id: idOf('library copy', accessionNumber),
        titleId,
        accessionNumber,
      };
    });
    this.copies.push(...added);
    this.byTitle.set(titleId, [...this.copiesOf(titleId), ...added]);
    return added;
  }

  /** Lends a copy, and ends the wait of a borrower who had asked for it. */
  issue(copy: Copy, borrowerId: string, dueOn?: string): Loan {
    const isPupil = this.school.records.pupils.some(({ id }) => id === borrowerId);
    const { studentLoanDays, staffLoanDays, studentLoanLimit, staffLoanLimit } = this.rules;
    const hold = this.holds.find(
      ({ status, pupilId, titleId }) =>
        status === 'APPROVED' && pupilId === borrowerId && titleId === copy.titleId,
    );
    // A copy set aside can go only to the borrower whose hold it waits for.
    if (copy.status !== 'AVAILABLE' && hold?.copyId !== copy.id) {
      refuse('CONFLICT', `${copy.accessionNumber} cannot be lent: it is not on the shelf.`);
    }
    const has = this.loans.filter(loan => loan.borrowerId === borrowerId && isOut(loan)).length;
    // The limit is the number allowed at once: with 3 for pupils, a third loan passes and a fourth
    // does not.
    if (has >= (isPupil ? studentLoanLimit : staffLoanLimit)) {
      refuse('CONFLICT', `This borrower has ${has} books already, as many as the rules allow.`);
    }
    if (hold) {
      // Must come before the copy is marked below, since release sets the waiting copy to
      // AVAILABLE; if the borrower takes another copy, the one at the desk becomes free.
      this.release(hold);
      hold.status = 'COLLECTED';
    }
    copy.status = 'ON_LOAN';
    const loan: Loan = {
      id: randomUUID(),
      copyId: copy.id,
      borrowerId,
      status: 'ON_LOAN',
      dueOn: dueOn ?? daysAfter(this.today, isPupil ? studentLoanDays : staffLoanDays),
      renewalCount: 0,
    };
    this.loans.push(loan);
    return loan;
  }

  takeBack(loan: Loan, outcome: 'RETURNED' | 'DAMAGED' | 'LOST' = 'RETURNED', condition?: string) {
    if (!isOut(loan)) refuse('CONFLICT', 'This book is back already.');
    loan.status = outcome;
    const copy = find(this.copies, loan.copyId);
    copy.status = outcome === 'RETURNED' ? 'AVAILABLE' : outcome === 'DAMAGED' ? 'REPAIR' : 'LOST';
    if (condition) copy.condition = condition;
    // May turn the copy to RESERVED at once; a damaged or lost one serves nobody.
    if (copy.status === 'AVAILABLE') this.serveNext(copy.titleId);
  }

  renew(loan: Loan) {
    if (!isOut(loan)) refuse('CONFLICT', 'This book is back already.');
    if (loan.renewalCount >= this.rules.maxRenewals) {
      refuse('CONFLICT', 'This loan has been renewed as often as the rules allow.');
    }
    loan.renewalCount += 1;
    loan.status = 'ON_LOAN';
    // The new term starts today and not at the old due day, and a late loan is in time again.
    loan.dueOn = daysAfter(this.today, this.rules.studentLoanDays);
  }

  /** Marks what is out past its day, and says how many that were. */
  age() {
    // Due today is not late yet. Loans marked before are left out, so a second run right after the
    // first returns 0.
    const late = this.loans.filter(({ status, dueOn }) => status === 'ON_LOAN' && dueOn < this.today);
    for (const loan of late) loan.status = 'OVERDUE';
    return late.length;
  }

  /** Puts free copies aside for those whose request was agreed to, the first first. */
  serveNext(titleId: string) {
    for (const hold of this.holds) {
      if (hold.titleId !== titleId || hold.status !== 'APPROVED' || hold.copyId) continue;
      const copy = this.copiesOf(titleId).find(({ status }) => status === 'AVAILABLE');
      // With no copy left, later holds on this title would find none either.
      if (!copy) return;
      copy.status = 'RESERVED';
      hold.copyId = copy.id;
      hold.readyAt = this.school.now().toISOString();
    }
  }

  /** Gives back the copy that waited at the desk. */
  release(hold: Hold) {
    // Looked up before copyId is cleared; the hold keeps its status, which is for the caller to
    // set.
    const copy = this.copies.find(({ id }) => id === hold.copyId);
    hold.copyId = null;
    hold.readyAt = null;
    if (copy) copy.status = 'AVAILABLE';
  }

  lossStatus({ isWrittenOff, invoiceId }: Loss) {
    // Comes first, so a loss that is written off stays so even with an invoice.
    if (isWrittenOff) return 'WRITTEN_OFF';
    const books = feesOf(this.school);
    const invoice = books.invoices.find(({ id }) => id === invoiceId);
    if (!invoice) return 'REPORTED';
    // A balance other than zero, even after part payment, still counts as CHARGED.
    return books.standingOf(invoice).balance ? 'CHARGED' : 'SETTLED';
  }

  /** Bills the family for a lost copy and ends its loan. */
  charge(loss: Loss, amount: Santim, { note, dueOn }: Pick<Form<'libraryCharge'>, 'note' | 'dueOn'>) {
    const loan = find(this.loans, loss.loanId);
    const { id, title } = this.titleOf(loan.copyId);
    loss.invoiceId = feesOf(this.school).bill({
      pupilId: loan.borrowerId,
      yearId: activeYear(this.school.records)!.id,
      termId: null,
      chargeId: id,
      category: 'LIBRARY',
      issueDate: this.today,
      periods: [
        { label: `Lost book: ${title}`, plan: 'ONCE', dueDate: dueOn ?? daysAfter(this.today, 14), amount },
      ],
    }).id;
    loss.decisionNote = note ?? null;
    // A loan closed before is left alone, since takeBack refuses one that is not out.
    if (isOut(loan)) this.takeBack(loan, 'LOST');
  }
}

export const libraryOf = perSchool(school => {
  const books = new LibraryBooks(school);
  fillShelves(books, school);
  return books;
});
