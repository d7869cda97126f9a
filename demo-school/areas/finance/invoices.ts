/*
 * Registers the endpoints through which the office lists, opens, generates, issues, reminds about
 * and settles invoices. Status, balance and due date are asked of the books on each request
 * through standingOf, while the handlers here change the isDraft and settled marks on the invoice
 * itself. Generating bills active pupils for unbilled periods, as drafts unless told to issue at
 * once; issuing clears the draft mark, and settling waives or cancels. Amounts stay in whole
 * hundredths and pass through birr on their way into an answer.
 */
import {
  generateInvoicesSchema,
  invoiceQuerySchema,
  issueInvoiceSchema,
  issueInvoicesSchema,
  reminderSchema,
  settleInvoiceSchema,
} from '@/schemas';
import { find, matches, refuse, type Area } from '../../area';
import { birr, feesOf, payerOf, totalOf, type Invoice } from '../../data/fees';
import { termsOf } from '../../data/years';

/**
 * Standings with money still to come. The list's UNPAID filter and the reminders share it, so a
 * DRAFT is neither listed as unpaid nor reminded about.
 */
const OWED = ['ISSUED', 'PARTIALLY_PAID', 'OVERDUE'];

/** What needs somebody first stands first in the list. */
const ORDER = ['OVERDUE', 'DRAFT', 'PARTIALLY_PAID', 'ISSUED', 'PAID', 'WAIVED', 'CANCELLED'];

/** Billing the families. */
const invoices: Area = school => {
  const { records, get, post } = school;
  const invoiceOf = (id: string) => find(feesOf(school).invoices, id, 'invoice');

  // Serves both the list and the single invoice, which adds its own fields around it. The payer's
  // fields are spread first, so a field set below wins over one of the same name.
  const describe = (invoice: Invoice) => {
    const { status, total, balance, dueDate, paid } = feesOf(school).standingOf(invoice);
    const term = termsOf(records).find(({ id }) => id === invoice.termId);
    return {
      ...payerOf(school, invoice.pupilId),
      id: invoice.id,
      status,
      invoiceNumber: invoice.number,
      term: term ? { name: term.name } : null,
      dueDate,
      total: birr(total),
      paidAmount: birr(paid),
      balance: birr(balance),
    };
  };

  get(
    '/finance/invoices',
    { can: ['finance:view', 'FULL'], query: invoiceQuerySchema },
    ({ query: { academicYearId, studentId, termId, status, search, limit } }) => {
      const books = feesOf(school);
      // Narrowed by year, term and pupil but not yet by status or search, because the summary
      // further down is reckoned from this wider set. The standing is worked out once here and
      // reused for filtering and sorting.
      const asked = books.invoices
        .filter(
          invoice =>
            (!academicYearId || invoice.yearId === academicYearId) &&
            (!termId || invoice.termId === termId) &&
            (!studentId || invoice.pupilId === studentId),
        )
        .map(invoice => ({ invoice, standing: books.standingOf(invoice) }));
      // UNPAID stands for the three statuses in OWED; another status has to match exactly, and no
      // status lets everything through. The sort goes by place in ORDER and then by earlier due
      // date. A status missing from ORDER would get index -1 and jump to the top.
      const found = asked
        .filter(({ standing }) =>
          status === 'UNPAID' ? OWED.includes(standing.status) : !status || standing.status === status,
        )
        .filter(({ invoice }) => {
          // Without a search the payer is not looked up at all.
          if (!search) return true;
          const { student } = payerOf(school, invoice.pupilId);
          return matches(search, student.name, student.studentNumber, invoice.number);
        })
        .sort(
          (a, b) =>
            ORDER.indexOf(a.standing.status) - ORDER.indexOf(b.standing.status) ||
            (a.standing.dueDate < b.standing.dueDate ? -1 : a.standing.dueDate > b.standing.dueDate ? 1 : 0),
        );
      // Summed over asked, not found: picking a status, searching or a small limit shortens the
      // items but leaves billed, collected and outstanding as they were for the chosen year, term
      // and pupil.
      const { billed, collected, outstanding, count } = books.sumUp(asked.map(({ invoice }) => invoice));
      return {
        items: found.slice(0, limit).map(({ invoice }) => describe(invoice)),
        summary: {
          billed: birr(billed),
          collected: birr(collected),
          outstanding: birr(outstanding),
          count,
        },
      };
    },
  );

  get('/finance/invoices/:id', { can: ['finance:view', 'FULL'] }, ({ params }) => {
    const invoice = invoiceOf(params.id);
    const { periods, category, tax, yearId, issueDate, settleReason } = invoice;
    // A TUITION period labelled "Term 1" reads "Tuition for Term 1", while other categories keep
    // their label. In payments, the amount is the one paymentsFor gives beside the payment, not
    // the payment's own total, and allocationId is simply the payment's id.
    return {
      ...describe(invoice),
      academicYear: { label: find(records.years, yearId).label },
      issueDate,
      lines: periods.map(({ id, label, amount }) => ({
        id,
        description: category === 'TUITION' ? `Tuition for ${label}` : label,
        category,
        lineTotal: birr(amount),
      })),
      taxTotal: birr(tax),
      settleReason,
      payments: feesOf(school)
        .paymentsFor(invoice)
        .map(({ payment: { id, number, method, paidOn, status }, amount }) => ({
          allocationId: id,
          paymentNumber: number,
          method,
          paidOn,
          status,
          amount: birr(amount),
        })),
    };
  });

  // Only a draft that has not been settled can be issued. The refusal is thrown, and the bulk
  // route below depends on that to gather its message for one invoice and go on with the next.
  const issue = (invoice: Invoice) => {
    if (!invoice.isDraft || invoice.settled) refuse('CONFLICT', 'This invoice has been issued already.');
    invoice.isDraft = false;
  };

  post(
    '/finance/invoices/:id/issue',
    { can: ['finance:update', 'FULL'], body: issueInvoiceSchema },
    ({ params }) => issue(invoiceOf(params.id)),
  );

  post(
    '/finance/invoices/issue',
    { can: ['finance:update', 'FULL'], body: issueInvoicesSchema },
    ({ body }) => {
      const failed: { name: string; reason: string }[] = [];
      // The map looks up all the ids before the loop begins, so a lookup that throws ends the
      // request with nothing issued. A refusal from issue is caught and costs one invoice only. An
      // id given twice would be issued the first time and land in failed the second.
      for (const invoice of body.ids.map(invoiceOf)) {
        try {
          issue(invoice);
        } catch (refusal) {
          const { name } = payerOf(school, invoice.pupilId).student;
          failed.push({ name, reason: (refusal as Error).message });
        }
      }
      return { succeeded: body.ids.length - failed.length, failed };
    },
  );

  post('/finance/invoices/remind', { can: ['finance:update', 'FULL'], body: reminderSchema }, ({ body }) => {
    const books = feesOf(school);
    // Without a list of ids, the whole of the books is considered.
    const asked = body.invoiceIds?.map(invoiceOf) ?? books.invoices;
    const owed = asked.filter(invoice => OWED.includes(books.standingOf(invoice).status));
    // Families are counted by the pupil's first guardian, not by invoice. With five invoices asked
    // for, three of them owed, and two of those for siblings who share that guardian, reminded is
    // 2 and skipped is 2.
    return {
      reminded: new Set(owed.map(({ pupilId }) => find(records.pupils, pupilId).guardianIds[0])).size,
      skipped: asked.length - owed.length,
    };
  });

  post(
    '/finance/invoices/generate',
    { can: ['finance:create', 'FULL'], body: generateInvoicesSchema },
    ({ body }) => {
      const books = feesOf(school);
      const year = find(records.years, body.academicYearId, 'year');
      const term = find(year.terms, body.termId, 'term');
      const { issueDate, dueDate } = body;
      // Active pupils, of one grade if gradeLevelId is given. The periods are spread into copies,
      // so raising a due date does not touch what unbilled returned. With an invoice due on the
      // 10th, a period due on the 1st moves to the 10th, and one due on the 20th stays.
      const asked = records.pupils
        .filter(
          ({ gradeId, status }) =>
            status === 'ACTIVE' && (!body.gradeLevelId || gradeId === body.gradeLevelId),
        )
        .map(pupil => ({
          pupil,
          hasFees: !!books.ruleOf(year.id, pupil.gradeId).plan,
          // What was due before families hear of it is due on the invoice's own day.
          periods: books
            .unbilled(pupil, year, term.endsOn)
            .map(period => ({ ...period, dueDate: period.dueDate < dueDate ? dueDate : period.dueDate })),
        }));
      const billed = asked.filter(({ periods }) => periods.length);
      // Reckoned before the dry run branches off, so the preview and the real run work out their
      // total in the same way.
      const totalValue = birr(totalOf(billed.flatMap(({ periods }) => periods)));
      // Leaves before books.bill is reached, so a dry run writes nothing. Pupils without periods
      // to bill are explained under skipped, and the reason depends on whether the rule for their
      // grade has a plan.
      if (body.dryRun) {
        return {
          dryRun: true,
          wouldCreate: billed.length,
          totalValue,
          preview: billed.map(({ pupil, periods }) => {
            const { student, section, gradeLevel } = payerOf(school, pupil.id);
            return {
              studentId: pupil.id,
              name: student.name,
              section,
              gradeLevel,
              total: birr(totalOf(periods)),
            };
          }),
          skipped: asked
            .filter(({ periods }) => !periods.length)
            .map(({ pupil, hasFees }) => ({
              name: payerOf(school, pupil.id).student.name,
              reason: hasFees ? 'Already billed for this term' : 'No fees are set',
            })),
        };
      }
      // One invoice per pupil, holding all of that pupil's periods.
      for (const { pupil, periods } of billed) {
        books.bill({
          pupilId: pupil.id,
          yearId: year.id,
          termId: term.id,
          issueDate,
          periods,
          isDraft: !body.issue,
        });
      }
      return { dryRun: false, created: billed.length, totalValue };
    },
  );

  post(
    '/finance/invoices/:id/settle',
    { can: ['finance:approve', 'FULL'], reason: true, body: settleInvoiceSchema },
    ({ params, body }) => {
      const invoice = invoiceOf(params.id);
      const books = feesOf(school);
      if (invoice.settled) refuse('CONFLICT', 'This invoice was waived or cancelled already.');
      // A payment still being checked blocks both waiving and cancelling, because approving it
      // later would complete a payment on an invoice that is already closed.
      if (invoice.periods.some(period => books.statusOf(period) === 'PENDING')) {
        refuse('CONFLICT', 'A payment for this invoice is being checked. Decide on it first.');
      }
      // Only cancelling requires that nothing has been paid; a partly paid invoice can still be
      // waived.
      if (body.action === 'CANCEL' && books.standingOf(invoice).paid) {
        refuse('CONFLICT', 'Something has been paid on this invoice, so it cannot be cancelled.');
      }
      // Setting this closes the invoice for good as far as these routes go: a second settling is
      // refused above, and issue refuses a settled draft.
      invoice.settled = body.action === 'WAIVE' ? 'WAIVED' : 'CANCELLED';
      invoice.settleReason = body.reason;
    },
  );
};

export default invoices;
