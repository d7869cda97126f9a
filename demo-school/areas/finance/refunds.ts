/*
 * Carries a refund from REQUESTED to APPROVED or REJECTED, and from APPROVED to PAID. A request is
 * measured against what the pupil has paid and what is already going back, then joins the list
 * held by refundsOf(school). Deciding changes that same entry in place, and marking it paid also
 * hands the payments and refunds to takeBack.
 */
import { randomUUID } from 'node:crypto';
import { decideRefundSchema, requestRefundSchema } from '@/schemas';
import { fields, find, nextNumber, refuse, type Area } from '../../area';
import { birr, feesOf, payerOf, totalOf } from '../../data/fees';
import { refundsOf, takeBack, type Refund } from '../../data/refunds';

/** Money going back: one person asks, another approves. */
const refunds: Area = school => {
  const { now, get, post } = school;

  // Pulls askedBy out under a throwaway name so that the spread does not carry the asker's account
  // id into the answer.
  const describe = ({ pupilId, paymentId, amount, number, askedBy: _, ...refund }: Refund) => ({
    ...refund,
    refundNumber: number,
    student: payerOf(school, pupilId).student,
    payment: paymentId ? { paymentNumber: find(feesOf(school).payments, paymentId).number } : null,
    amount: birr(amount),
  });

  // Latest request first. The filter has already made a new array, so reversing does not disturb
  // the stored order.
  get('/finance/refunds', { query: fields('status'), can: ['finance:view', 'FULL'] }, ({ query }) => ({
    items: refundsOf(school)
      .filter(({ status }) => !query.status || status === query.status)
      .map(describe)
      .reverse(),
  }));

  post(
    '/finance/refunds',
    { can: ['finance:create', 'FULL'], body: requestRefundSchema },
    ({ account, body }) => {
      const all = refundsOf(school);
      // To whole hundredths: "19.99" becomes 1999. Text that is no number becomes NaN, which the
      // !amount test below refuses along with zero.
      const amount = Math.round(Number(body.amount) * 100);
      // REFUNDED payments still count as paid, because the refunds made against them are counted
      // in back. Leaving them out would take the same money off twice.
      const paid = feesOf(school).payments.filter(
        ({ id, pupilId, status }) =>
          /COMPLETED|REFUNDED/.test(status) &&
          pupilId === body.studentId &&
          (!body.paymentId || id === body.paymentId),
      );
      // Open requests count as well as paid refunds, so several requests waiting together cannot
      // add up to more than was paid.
      const back = all.filter(
        ({ status, pupilId, paymentId }) =>
          status !== 'REJECTED' &&
          pupilId === body.studentId &&
          (!body.paymentId || paymentId === body.paymentId),
      );
      // With 100000 paid and 30000 already going back, a request for 70000 passes and one for
      // 70001 is refused.
      if (!amount || amount + totalOf(back) > totalOf(paid)) {
        refuse('VALIDATION_FAILED', 'More cannot go back than this family has paid.');
      }
      const refund: Refund = {
        id: randomUUID(),
        number: nextNumber(
          'REF',
          all.map(({ number }) => number),
        ),
        createdAt: now().toISOString(),
        pupilId: body.studentId,
        paymentId: body.paymentId ?? null,
        amount,
        reason: body.reason,
        status: 'REQUESTED',
        askedBy: account.id,
        paidAt: null,
        method: null,
        reference: null,
        decisionNote: null,
      };
      all.push(refund);
      return describe(refund);
    },
  );

  post(
    '/finance/refunds/:id/decide',
    { can: ['finance:approve', 'FULL'], reason: true, body: decideRefundSchema },
    ({ account, params, body }) => {
      const refund = find(refundsOf(school), params.id, 'refund');
      const { decision, note = null, method = 'BANK_TRANSFER', reference = null } = body;
      // MARK_PAID needs an APPROVED refund and the other decisions a REQUESTED one, so no step can
      // be skipped or repeated.
      if (refund.status !== (decision === 'MARK_PAID' ? 'APPROVED' : 'REQUESTED')) {
        refuse('CONFLICT', 'Somebody has decided this already.');
      }
      // Only approval is barred to the person who asked; they may still reject their own request.
      if (decision === 'APPROVE' && refund.askedBy === account.id) {
        refuse('CONFLICT', 'You asked for this refund, so somebody else has to approve it.');
      }
      refund.decisionNote = note;
      if (decision === 'MARK_PAID') {
        const { payments } = feesOf(school);
        const { pupilId, amount } = refund;
        // Whoever has named no payment means the one that came to as much.
        refund.paymentId ??=
          payments.findLast(
            payment =>
              payment.status === 'COMPLETED' && payment.pupilId === pupilId && payment.amount === amount,
          )?.id ?? null;
        Object.assign(refund, { status: 'PAID', paidAt: now().toISOString(), method, reference });
        // Comes last on purpose: by now this refund is PAID and has its paymentId where one was
        // found, so the list passed on shows it in its final state.
        takeBack(payments, refundsOf(school));
      } else refund.status = decision === 'APPROVE' ? 'APPROVED' : 'REJECTED';
    },
  );
};

export default refunds;
