/*
 * Builds a school's refunds out of its completed payments and marks the payments that have gone
 * back whole. Each refund takes pupil, payment and amount from a payment found by its position,
 * then lays its own details over the defaults. The payments are the very objects that the fees
 * handed out, so a status changed here shows wherever those objects are held.
 */
import type { PaymentMethod, RefundStatus } from '@/domain';
import { accountNamed } from './accounts';
import { feesOf, totalOf, type Payment, type Santim } from './fees';
import { idOf } from './ids';
import { ago } from './moments';
import { perSchool } from './perSchool';

/** Money that goes back to a family. */
export interface Refund {
  id: string;
  number: string;
  createdAt: string;
  pupilId: string;
  /** The payment that it goes against. */
  paymentId: string | null;
  amount: Santim;
  reason: string;
  status: RefundStatus;
  /** Whoever asked for it cannot approve it. */
  askedBy: string;
  paidAt: string | null;
  method: PaymentMethod | null;
  reference: string | null;
  decisionNote: string | null;
}

export const refundsOf = perSchool<Refund[]>(school => {
  const { records, now } = school;
  const officer = accountNamed(records, 'finance.officer').id;
  const admin = accountNamed(records, 'school.admin').id;
  // The filter makes a new list of the same objects. It has to run before takeBack, which moves
  // payments out of COMPLETED and would shift the positions used below.
  const payments = feesOf(school).payments.filter(({ status }) => status === 'COMPLETED');
  const refund = (
    number: number,
    day: Parameters<typeof ago>[1],
    reason: string,
    rest: Partial<Refund> = {},
  ): Refund[] => {
    // Refund 1 goes to the completed payment at index 40, refund 5 to the one at index 200. With
    // 100 completed payments only refunds 1 and 2 come about; the others are empty lists, which
    // flat() drops.
    const payment = payments.at(number * 40);
    // Early in September hardly anybody has paid.
    if (!payment) return [];
    const asked: Refund = {
      id: idOf('refund', number),
      number: `REF-${String(number).padStart(4, '0')}`,
      createdAt: ago(now(), day),
      pupilId: payment.pupilId,
      paymentId: payment.id,
      amount: payment.amount,
      reason,
      status: 'REQUESTED',
      askedBy: admin,
      paidAt: null,
      method: null,
      reference: null,
      decisionNote: null,
      ...rest,
    };
    return [asked];
  };
  const refunds = [
    refund(1, '34d 10:20', 'The transfer was meant for another school.', {
      status: 'PAID',
      paidAt: ago(now(), '30d 15:05'),
      method: 'BANK_TRANSFER',
      reference: 'FT26302BACK1',
      decisionNote: 'Transferred to the father’s CBE account.',
    }),
    refund(2, '12d 09:45', 'The family would like the money of last month back.', {
      status: 'REJECTED',
      decisionNote: 'The month was attended in full, so its fee stays.',
    }),
    refund(3, '5d 14:10', 'The child moved to Hawassa before the month began.', {
      status: 'APPROVED',
      askedBy: officer,
      decisionNote: 'The registrar confirms the date on which the child left.',
    }),
    refund(4, '2d 11:30', 'The bank moved the same transfer twice.', { amount: 120000 }),
    refund(5, '1d 16:40', 'The mother paid for the wrong child.', { askedBy: officer }),
  ].flat();
  takeBack(payments, refunds);
  return refunds;
});

/** A payment that has gone back whole pays for nothing any more. */
export function takeBack(payments: readonly Payment[], refunds: readonly Refund[]) {
  for (const payment of payments) {
    // Refunds that are requested, approved or rejected leave the payment as it is; only PAID ones
    // count.
    const back = refunds.filter(({ status, paymentId }) => status === 'PAID' && paymentId === payment.id);
    // Several refunds add up: 70000 and 50000 against a payment of 120000 make it REFUNDED, 50000
    // alone does not. The length check keeps a payment of zero without refunds from passing.
    if (back.length && totalOf(back) >= payment.amount) payment.status = 'REFUNDED';
  }
}
