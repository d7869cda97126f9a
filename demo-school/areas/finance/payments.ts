/*
 * Takes in money by two routes and reports on it. The office records a payment directly, while a
 * family sends a receipt that starts as AWAITING_VERIFICATION and is decided by a matching bank
 * message or by an approver. Both ways of accepting a receipt end in the books' complete, whereas
 * a rejection just writes the status and a note. The remaining routes read: periods of a pupil,
 * payments, the printed receipt, and a comparison of a photographed slip with the payment it
 * belongs to.
 */
import { paymentQuerySchema, recordPaymentSchema, submitReceiptSchema, verifyPaymentSchema } from '@/schemas';
import { find, may, refuse, type Area } from '../../area';
import { claimedAt } from '../../data/bankMessages';
import { birr, feePupil, feesOf, payerOf, totalOf, type Payment } from '../../data/fees';
import { filesOf } from '../../data/files';
import { childrenOf } from '../../data/pupils';
import { readSlip } from '../../data/slips';
import { termsOf } from '../../data/years';

/** Money that comes in: at the office, and as the receipts that families send. */
const payments: Area = school => {
  const { records, get, post } = school;
  const paymentOf = (id: string) => find(feesOf(school).payments, id, 'payment');

  // The common shape of a payment in these answers. The receipt key is left out altogether, not
  // set to null, when the payment has none.
  const describe = (payment: Payment) => ({
    id: payment.id,
    paymentNumber: payment.number,
    student: payerOf(school, payment.pupilId).student,
    amount: birr(payment.amount),
    method: payment.method,
    bankName: payment.bankName,
    reference: payment.reference,
    paidOn: payment.paidOn,
    periods: feesOf(school).labelsOf(payment),
    status: payment.status,
    decisionNote: payment.decisionNote,
    ...(payment.receipt && { receipt: { receiptNumber: payment.receipt.number } }),
  });

  get('/finance/students/:id/periods', { can: 'finance:view' }, ({ account, params }) => {
    // The route asks for finance:view without FULL, so the pupil is resolved through feePupil
    // together with the account and not straight from the records.
    const periods = feesOf(school).periodsOf(feePupil(school, account, params.id).id);
    const sumOf = (wanted: string) =>
      birr(totalOf(periods.filter(({ status }) => status === wanted).map(({ period }) => period)));
    // What remains is all or nothing per period: one of 150000 hundredths keeps its full amount
    // while UNPAID or PENDING and drops to 0 once PAID. A term that is not found gives null.
    return {
      periods: periods.map(({ period, invoice, status }) => {
        const year = find(records.years, invoice.yearId);
        return {
          id: period.id,
          label: period.label,
          status,
          charge: !!invoice.chargeId,
          plan: period.plan,
          academicYear: { id: year.id, label: year.label },
          term: termsOf(records).find(({ id }) => id === invoice.termId)?.name ?? null,
          dueDate: period.dueDate,
          amount: birr(period.amount),
          remaining: birr(status === 'PAID' ? 0 : period.amount),
        };
      }),
      totals: { unpaid: sumOf('UNPAID'), pending: sumOf('PENDING') },
    };
  });

  get(
    '/finance/payments',
    { can: 'finance:view', query: paymentQuerySchema },
    ({ account, query: { studentId, status, limit } }) => {
      const isOffice = may(account, 'finance:view', 'FULL');
      const own = childrenOf(records, account).map(({ id }) => id);
      // An account with FULL sees the payments of all pupils, others only those of their own
      // children. Asking for somebody else's child therefore gives an empty list and not a
      // refusal.
      const asked = feesOf(school).payments.filter(
        payment =>
          (isOffice || own.includes(payment.pupilId)) &&
          (!studentId || payment.pupilId === studentId) &&
          (!status || payment.status === status),
      );
      // Takes the last entries in the books and turns them round: of payments 1 to 5 with a limit
      // of 2, the items are 5 and 4. The summary still covers all that matched.
      return {
        items: asked.slice(-limit).reverse().map(describe),
        summary: { count: asked.length, total: birr(totalOf(asked)) },
      };
    },
  );

  post(
    '/finance/payments',
    { can: ['finance:create', 'FULL'], body: recordPaymentSchema },
    ({ account, body }) => {
      const { studentId, instalmentIds, method, paidOn, reference, bankName, payerName, note } = body;
      // Optional details that were not given are stored as null. No status is passed, in contrast
      // to the receipts below, which state theirs.
      const payment = feesOf(school).pay({
        pupilId: feePupil(school, account, studentId).id,
        periodIds: instalmentIds,
        method,
        paidOn,
        reference: reference ?? null,
        bankName: bankName ?? null,
        payerName: payerName ?? null,
        note: note ?? null,
      });
      return describe(payment);
    },
  );

  post(
    '/finance/payments/receipts',
    { can: 'finance:create', body: submitReceiptSchema },
    ({ account, body }) => {
      const books = feesOf(school);
      const { instalmentIds, reference, institutionId, receiptFileId } = body;
      // The number is compared across all pupils, so one transfer cannot be claimed for two
      // families. A rejected payment does not hold its number, which lets a family send it again.
      // This has to run before pay, or the new payment could be compared with itself.
      const isTaken = books.payments.some(
        payment => payment.reference === reference && payment.status !== 'REJECTED',
      );
      if (isTaken) refuse('CONFLICT', 'This transaction number has been sent to the school already.');
      // The payer is named after the account that sends the receipt, not from the body. The body's
      // amount is not used either: the payment that pay returns carries its own, and that is the
      // one compared with the bank below.
      const payment = books.pay({
        pupilId: feePupil(school, account, body.studentId).id,
        periodIds: instalmentIds,
        method: body.method,
        status: 'AWAITING_VERIFICATION',
        paidOn: body.paidOn,
        bankName: body.bankName ?? null,
        reference,
        note: body.note ?? null,
        payerName: account.displayName,
        receiptFileId: receiptFileId ? filesOf(school).find(receiptFileId).id : null,
      });
      // Has to follow pay, since it needs payment.amount. Only AUTO_VERIFIED completes the payment
      // at once; with another result, or none, it is left for an approver. The answer is described
      // afterwards, so it shows the status as it then stands.
      payment.automation = claimedAt(school, reference, payment.amount, institutionId);
      if (payment.automation?.status === 'AUTO_VERIFIED') books.complete(payment);
      return { ...describe(payment), automation: payment.automation };
    },
  );

  // Adds what an approver needs and describe leaves out: when it was sent, the file and the
  // outcome of the bank check.
  get('/finance/payments/queue/verification', { can: ['finance:approve', 'FULL'] }, () => ({
    pending: feesOf(school)
      .payments.filter(({ status }) => status === 'AWAITING_VERIFICATION')
      .map(payment => ({
        ...describe(payment),
        submittedAt: payment.submittedAt,
        receiptFileId: payment.receiptFileId,
        automation: payment.automation,
      })),
  }));

  post(
    '/finance/payments/:id/verify',
    { can: ['finance:approve', 'FULL'], reason: true, body: verifyPaymentSchema },
    ({ params, body, reason }) => {
      const payment = paymentOf(params.id);
      // Keeps a payment from being decided twice, including one that the bank check has completed
      // already.
      if (payment.status !== 'AWAITING_VERIFICATION') {
        refuse('CONFLICT', 'Somebody has decided this already.');
      }
      // Any decision other than APPROVE rejects. The body's note is kept as the explanation, and
      // the reason given with the request stands in when there is no note.
      if (body.decision === 'APPROVE') feesOf(school).complete(payment);
      else Object.assign(payment, { status: 'REJECTED', decisionNote: body.note ?? reason });
      return { id: payment.id };
    },
  );

  get('/finance/payments/:id', { can: ['finance:approve', 'FULL'] }, ({ params }) =>
    describe(paymentOf(params.id)),
  );

  get('/finance/payments/:id/receipt', { can: 'finance:view' }, ({ account, params }) => {
    const payment = paymentOf(params.id);
    const pupil = feePupil(school, account, payment.pupilId);
    // Everything below reads the receipt's number and date, so a payment without one has to stop
    // here.
    if (!payment.receipt) refuse('NOT_FOUND', 'There is no receipt for this payment.');
    const { student } = payerOf(school, pupil.id);
    // The payer is stored as plain text, so the guardian is found by comparing the start of that
    // text with the first names of the pupil's guardians. The first match in the records wins, and
    // without one the relationship stays undefined.
    const guardian = records.guardians.find(
      ({ id, firstName }) => pupil.guardianIds.includes(id) && payment.payerName?.startsWith(firstName),
    );
    // One payment may cover periods on several invoices. Each invoice is cut down to the periods
    // this payment names, and those left with none are dropped. If it names two periods on one
    // invoice and one on another, there are two entries, each with the sum of its own periods as
    // applied.
    return {
      receiptNumber: payment.receipt.number,
      issuedAt: payment.receipt.issuedAt,
      amount: birr(payment.amount),
      currency: 'ETB',
      snapshot: {
        schoolName: records.school.name,
        student: { name: student.name, studentNumber: student.studentNumber },
        receivedFrom: payment.payerName,
        relationship: guardian?.relation,
        method: payment.method,
        bankName: payment.bankName,
        reference: payment.reference,
        paidOn: payment.paidOn,
        paymentNumber: payment.number,
        invoices: feesOf(school)
          .invoicesOf(pupil.id)
          .map(invoice => ({
            invoiceNumber: invoice.number,
            paid: invoice.periods.filter(({ id }) => payment.periodIds.includes(id)),
          }))
          .filter(({ paid }) => paid.length)
          .map(({ invoiceNumber, paid }) => ({
            invoiceNumber,
            lines: paid.map(({ label }) => ({ description: label })),
            applied: birr(totalOf(paid)),
          })),
      },
    };
  });

  post('/insight/read/receipt', ({ form }) => readSlip(filesOf(school).receive(form)));

  get('/insight/payments/:id/receipt-reading', { can: 'finance:approve' }, async ({ params }) => {
    const { amount, reference, receiptFileId } = paymentOf(params.id);
    const file = receiptFileId ? filesOf(school).find(receiptFileId) : undefined;
    // A payment without a file and one whose file is not an image, such as a PDF, both end here,
    // before the reader is called.
    if (!file?.mimeType.startsWith('image/')) {
      return { readable: false, why: 'Only photographs can be read.' };
    }
    const reading = await readSlip(file.content);
    // Null means the slip gave no value to compare, false means that it gave a different one. The
    // amount read is brought to hundredths and rounded, since 19.99 * 100 comes out just below
    // 1999 and would not equal the stored whole number.
    return {
      readable: true,
      reading,
      amountMatches: reading.amount === null ? null : Math.round(reading.amount * 100) === amount,
      referenceMatches: reading.reference === null ? null : reading.reference === reference,
    };
  });
};

export default payments;
