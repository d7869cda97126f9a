/*
 * Sets and shows what each grade pays per period in a school year, and gives the dashboard its
 * figures. The rules are kept in the books: the POST writes one per grade with setRule, and the
 * GET reads them with ruleOf to work out the cost of a year. The dashboard stores nothing and sums
 * the invoices and payments on each request.
 */
import { collectionRate, money } from '@/domain/calculations';
import { feeSetupSchema } from '@/schemas';
import { fields, find, type Area } from '../../area';
import { birr, duesOf, feesOf, payerOf, totalOf } from '../../data/fees';
import { activeYear } from '../../data/years';

/** What each year group pays, and how the school’s money stands. */
const setup: Area = school => {
  const { records, get, post } = school;

  get('/finance/fee-setup', { query: fields('academicYearId'), can: ['finance:view', 'FULL'] }, () => {
    const books = feesOf(school);
    const year = activeYear(records);
    // Without an active year there is nothing to reckon the rules against, so the answer is an
    // empty list and not an error.
    if (!year) return { academicYear: null, items: [] };
    return {
      academicYear: { id: year.id, label: year.label },
      items: records.grades.map(grade => {
        const { plan, amount, itemised } = books.ruleOf(year.id, grade.id);
        const pupils = records.pupils.filter(({ gradeId }) => gradeId === grade.id);
        // With a plan, the number of due periods times the amount: ten periods at 150000 come to
        // 1500000. Without one, the itemised figure stands, which may be null.
        const total = plan && amount ? duesOf(plan, year).length * amount : itemised;
        // Missing amounts are passed on as they are and not formatted. The invoice count takes
        // this year's invoices only and leaves out those raised for a single charge, which carry a
        // chargeId.
        return {
          gradeLevel: { id: grade.id, name: grade.name },
          students: pupils.length,
          paymentPlan: plan,
          amountPerPeriod: amount && birr(amount),
          itemised: !plan && !!itemised,
          yearTotal: total && birr(total),
          invoiceCount: pupils.flatMap(({ id }) =>
            books.invoicesOf(id).filter(({ yearId, chargeId }) => yearId === year.id && !chargeId),
          ).length,
        };
      }),
    };
  });

  post('/finance/fee-setup', { can: ['finance:create', 'FULL'], body: feeSetupSchema }, ({ body }) => {
    const year = find(records.years, body.academicYearId, 'year');
    // To whole hundredths, the unit of the books: "1500.50" becomes 150050.
    const amount = Math.round(Number(body.amountPerPeriod) * 100);
    for (const id of body.gradeLevelIds) {
      const grade = find(records.grades, id, 'grade');
      // Itemised is cleared because the grade now pays by plan, and the yearly total is worked out
      // from plan and amount.
      feesOf(school).setRule(year.id, grade.id, { plan: body.paymentPlan, amount, itemised: null });
    }
    return {};
  });

  get('/finance/reports/dashboard', { can: ['finance:view', 'FULL'] }, () => {
    const books = feesOf(school);
    const sums = books.sumUp(books.invoices);
    const received = books.payments.filter(({ status }) => status === 'COMPLETED');
    // Sorts a copy, so received keeps its order. The latest submission comes first, and at most
    // eight are shown.
    const newest = [...received].sort((a, b) => (a.submittedAt > b.submittedAt ? -1 : 1)).slice(0, 8);
    // Billed, collected and overdue are summed from the invoices, while paymentsReceived and
    // paymentsValue come from completed payments, so the two sides need not agree.
    return {
      billed: birr(sums.billed),
      collected: birr(sums.collected),
      collectionRate: collectionRate(money(sums.billed), money(sums.collected)),
      outstanding: birr(sums.outstanding),
      invoices: sums.count,
      overdueValue: birr(sums.overdue),
      overdueCount: sums.overdueCount,
      awaitingVerification: books.payments.filter(({ status }) => status === 'AWAITING_VERIFICATION').length,
      recentPayments: newest.map(({ id, number, pupilId, method, paidOn, amount }) => ({
        id,
        student: payerOf(school, pupilId).student.name,
        paymentNumber: number,
        method,
        paidOn,
        amount: birr(amount),
      })),
      paymentsReceived: received.length,
      paymentsValue: birr(totalOf(received)),
    };
  });
};

export default setup;
