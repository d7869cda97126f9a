import { randomUUID } from 'node:crypto';
import type { FeeCategory, PaymentMethod, PaymentStatus } from '@/domain';
import {
  daysOverdue,
  ETHIOPIAN_MONTHS_EN,
  invoiceStanding,
  money,
  toDecimalString,
} from '@/domain/calculations';
import { find, may, nextNumber, refuse, type School } from '../area';
import type { Account } from './accounts';
import { fillBooks } from './feesSoFar';
import { idOf } from './ids';
import { daysAfter } from './moments';
import { fullName } from './people';
import { perSchool } from './perSchool';
import { childrenOf, type Pupil } from './pupils';
import type { AcademicYear } from './years';

/** All amounts in these books are whole santim. */
export type Santim = number;

/** An amount as the school's answers write it: "1250.50". */
export const birr = (amount: Santim) => toDecimalString(money(amount));

export type PaymentPlan = 'MONTHLY' | 'QUARTERLY' | 'SEMESTER' | 'ANNUAL';

/** What one year group pays in one year. */
export interface FeeRule {
  plan: PaymentPlan | null;
  amount: Santim | null;
  /** The year's total of an itemised price list, where the year group has one. */
  itemised: Santim | null;
}

/** What is paid at once, and only whole. */
export interface Period {
  id: string;
  label: string;
  plan: PaymentPlan | 'ONCE';
  dueDate: string;
  amount: Santim;
}

export interface Invoice {
  id: string;
  number: string;
  pupilId: string;
  yearId: string;
  termId: string | null;
  /** The extra payment that it is for, such as a trip; none for the fees of a term. */
  chargeId: string | null;
  periods: Period[];
  category: FeeCategory;
  /** The tax that its amounts contain. */
  tax: Santim;
  issueDate: string;
  /** Nobody has been billed yet, and no family sees it. */
  isDraft: boolean;
  settled: 'WAIVED' | 'CANCELLED' | null;
  settleReason: string | null;
}

export interface Payment {
  id: string;
  number: string;
  pupilId: string;
  /** It pays these, whole. */
  periodIds: string[];
  amount: Santim;
  method: PaymentMethod;
  status: PaymentStatus;
  /** YYYY-MM-DD */
  paidOn: string;
  submittedAt: string;
  bankName: string | null;
  reference: string | null;
  payerName: string | null;
  note: string | null;
  /** What the family is told where the office has rejected it. */
  decisionNote: string | null;
  /** The slip that the family sent. */
  receiptFileId: string | null;
  /** None until the payment counts. */
  receipt: { number: string; issuedAt: string } | null;
  /** How the bank's text messages settle it, for a payment into an account that they watch. */
  automation: PaymentAutomation | null;
}

export interface PaymentAutomation {
  status: 'PENDING' | 'NEEDS_REVIEW' | 'AUTO_VERIFIED';
  institution: string;
  referenceTail: string;
  reasonText?: string;
  bankAmount?: string;
  payerName?: string;
}

const PAYMENTS_A_YEAR: Record<PaymentPlan, number> = { MONTHLY: 10, QUARTERLY: 4, SEMESTER: 2, ANNUAL: 1 };
const SCHOOL_MONTHS = 10;
const DAYS_TO_PAY = 20;

const labelOf = (plan: PaymentPlan, index: number) =>
  ({
    MONTHLY: ETHIOPIAN_MONTHS_EN[index],
    QUARTERLY: `Quarter ${index + 1}`,
    SEMESTER: index ? 'Second semester' : 'First semester',
    ANNUAL: 'Whole year',
  })[plan];

/** When a family of this plan pays in a year. */
export const duesOf = (plan: PaymentPlan, { startsOn }: AcademicYear) =>
  Array.from({ length: PAYMENTS_A_YEAR[plan] }, (_, index) => ({
    label: labelOf(plan, index),
    dueDate: daysAfter(
      startsOn,
      DAYS_TO_PAY + Math.round((index * SCHOOL_MONTHS * 30.4) / PAYMENTS_A_YEAR[plan]),
    ),
  }));

export const totalOf = (parts: readonly { amount: Santim }[]) =>
  parts.reduce((sum, { amount }) => sum + amount, 0);

type NewPayment = Pick<Payment, 'pupilId' | 'periodIds' | 'method' | 'paidOn'> & Partial<Payment>;

/** The school's fee books. Whatever any page says of fees comes from here, so that all of them agree. */
export class FeeBooks {
  readonly invoices: Invoice[] = [];
  readonly payments: Payment[] = [];
  private readonly rules = new Map<string, FeeRule>();
  private readonly dues = new Map<string, ReturnType<typeof duesOf>>();
  private readonly byPupil = new Map<string, Invoice[]>();
  private readonly periods = new Map<string, Period>();
  /** The last payment that covers a period. */
  private readonly covering = new Map<string, Payment>();

  constructor(private readonly school: School) {}

  private get today() {
    return daysAfter(this.school.now(), 0);
  }

  ruleOf(yearId: string, gradeId: string): FeeRule {
    return this.rules.get(`${yearId} ${gradeId}`) ?? { plan: null, amount: null, itemised: null };
  }
  setRule(yearId: string, gradeId: string, rule: FeeRule) {
    this.rules.set(`${yearId} ${gradeId}`, rule);
  }

  /** What a pupil's year group pays up to a day and has not been billed for yet. */
  unbilled(pupil: Pupil, year: AcademicYear, upTo: string): Omit<Period, 'id'>[] {
    const { plan, amount } = this.ruleOf(year.id, pupil.gradeId);
    if (!plan || !amount) return [];
    const dues = this.dues.get(`${plan} ${year.id}`) ?? duesOf(plan, year);
    this.dues.set(`${plan} ${year.id}`, dues);
    const billed = new Set(
      this.invoicesOf(pupil.id)
        .filter(({ yearId, settled }) => yearId === year.id && settled !== 'CANCELLED')
        .flatMap(({ periods }) => periods.map(({ label }) => label)),
    );
    return dues
      .filter(({ label, dueDate }) => dueDate <= upTo && !billed.has(label))
      .map(due => ({ ...due, plan, amount }));
  }

  bill(
    bill: Pick<Invoice, 'pupilId' | 'yearId' | 'termId' | 'issueDate'> &
      Partial<Omit<Invoice, 'periods'>> & { periods: readonly Omit<Period, 'id'>[] },
  ): Invoice {
    const number = this.next('INV', this.invoices);
    const periods = bill.periods.map(period => ({
      ...period,
      id: idOf('fee period', `${number} ${period.label}`),
    }));
    const invoice: Invoice = {
      chargeId: null,
      category: 'TUITION',
      tax: 0,
      isDraft: false,
      settled: null,
      settleReason: null,
      ...bill,
      id: idOf('invoice', number),
      number,
      periods,
    };
    this.invoices.push(invoice);
    this.byPupil.set(invoice.pupilId, [...this.invoicesOf(invoice.pupilId), invoice]);
    for (const period of periods) this.periods.set(period.id, period);
    return invoice;
  }

  /** Keeps a payment for whole periods that nobody has paid yet. What is COMPLETED gets its receipt. */
  pay(payment: NewPayment): Payment {
    const owed = new Set(this.owedBy(payment.pupilId).map(({ period }) => period.id));
    if (payment.periodIds.some(id => !owed.has(id))) {
      refuse('CONFLICT', 'One of these periods is paid already, or its payment is being checked.');
    }
    const kept: Payment = {
      id: randomUUID(),
      number: this.next('PAY', this.payments),
      amount: totalOf(payment.periodIds.map(id => this.periods.get(id)!)),
      status: 'COMPLETED',
      submittedAt: this.school.now().toISOString(),
      bankName: null,
      reference: null,
      payerName: null,
      note: null,
      decisionNote: null,
      receiptFileId: null,
      receipt: null,
      automation: null,
      ...payment,
    };
    this.payments.push(kept);
    for (const id of kept.periodIds) this.covering.set(id, kept);
    if (kept.status === 'COMPLETED') this.complete(kept, kept.submittedAt);
    return kept;
  }

  /** The money has arrived: it counts, and there is a receipt. */
  complete(payment: Payment, issuedAt = this.school.now().toISOString()) {
    payment.status = 'COMPLETED';
    payment.receipt = { number: payment.number.replace('PAY', 'RCT'), issuedAt };
  }

  statusOf({ id }: Period): 'PAID' | 'PENDING' | 'UNPAID' {
    const status = this.covering.get(id)?.status;
    return status === 'COMPLETED' ? 'PAID' : status === 'AWAITING_VERIFICATION' ? 'PENDING' : 'UNPAID';
  }

  invoicesOf = (pupilId: string): readonly Invoice[] => this.byPupil.get(pupilId) ?? [];

  /** The periods that a family knows of, in the order of payment. */
  periodsOf(pupilId: string) {
    return this.invoicesOf(pupilId)
      .filter(({ isDraft }) => !isDraft)
      .flatMap(invoice => invoice.periods.map(period => ({ invoice, period, status: this.statusOf(period) })))
      .filter(({ invoice, status }) => !invoice.settled || status === 'PAID')
      .sort((a, b) =>
        a.period.dueDate < b.period.dueDate ? -1 : a.period.dueDate > b.period.dueDate ? 1 : 0,
      );
  }
  owedBy = (pupilId: string) => this.periodsOf(pupilId).filter(({ status }) => status === 'UNPAID');

  /** Where an invoice stands today. What is being checked has paid for nothing yet. */
  standingOf(invoice: Invoice) {
    const { periods, isDraft, settled } = invoice;
    const open = settled ? [] : periods.filter(period => this.statusOf(period) !== 'PAID');
    const total = totalOf(periods);
    const paid = totalOf(periods.filter(period => this.statusOf(period) === 'PAID'));
    const dueDate = (open[0] ?? periods.at(-1)!).dueDate;
    const asOf = new Date(this.today);
    return {
      total,
      paid,
      balance: totalOf(open),
      /** The next day on which something is due. */
      dueDate,
      overdue: isDraft ? 0 : totalOf(open.filter(period => daysOverdue(new Date(period.dueDate), asOf) > 0)),
      status:
        isDraft && !settled
          ? ('DRAFT' as const)
          : invoiceStanding({
              settled,
              total: money(total),
              paid: money(paid),
              dueDate: new Date(dueDate),
              asOf,
            }),
    };
  }

  /** What these invoices come to; drafts have billed nobody, and of a settled one only what was paid counts. */
  sumUp(invoices: readonly Invoice[]) {
    const sums = { billed: 0, collected: 0, outstanding: 0, overdue: 0, overdueCount: 0, count: 0 };
    for (const invoice of invoices) {
      if (invoice.isDraft) continue;
      const { paid, balance, overdue } = this.standingOf(invoice);
      sums.billed += paid + balance;
      sums.collected += paid;
      sums.outstanding += balance;
      sums.overdue += overdue;
      sums.overdueCount += overdue ? 1 : 0;
      sums.count += 1;
    }
    return sums;
  }

  /** The payments that cover a period of the invoice, with how much each gives to it. */
  paymentsFor({ periods, pupilId }: Invoice) {
    return this.payments
      .filter(payment => payment.pupilId === pupilId)
      .map(payment => ({
        payment,
        amount: totalOf(periods.filter(({ id }) => payment.periodIds.includes(id))),
      }))
      .filter(({ amount }) => amount > 0);
  }

  labelsOf = ({ periodIds }: Payment) => periodIds.map(id => this.periods.get(id)!.label);

  private next(series: string, kept: readonly { number: string }[]) {
    const last = kept.at(-1)?.number;
    return last ? nextNumber(series, [last]) : `${series}-0001`;
  }
}

/** The pupil whose fees somebody asks for: any for the office, their own children for a family. */
export function feePupil({ records }: School, account: Account, id: string): Pupil {
  const pupils = may(account, 'finance:view', 'FULL') ? records.pupils : childrenOf(records, account);
  return (
    pupils.find(pupil => pupil.id === id) ?? refuse('FORBIDDEN', 'This child is not linked to your account.')
  );
}

/** The pupil as invoices and payments name them. */
export function payerOf({ records }: School, pupilId: string) {
  const pupil = find(records.pupils, pupilId, 'student');
  return {
    student: { id: pupil.id, name: fullName(pupil), studentNumber: pupil.studentNumber },
    /** None while a new pupil waits for a class. */
    section: records.sections.find(({ id }) => id === pupil.sectionId)?.name ?? null,
    gradeLevel: find(records.grades, pupil.gradeId).name,
  };
}

export const feesOf = perSchool(school => {
  const books = new FeeBooks(school);
  fillBooks(books, school);
  return books;
});
