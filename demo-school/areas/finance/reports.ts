/*
 * Answers four finance reports: what was collected, in all and by grade; what is outstanding, by
 * age; payments by method and status; and refunds. Each request reads the books and refunds afresh
 * and stores nothing. Sums are made in hundredths and go through birr at the end, and drafts are
 * left out of the first two reports.
 */
import { agingBucket, collectionRate, money, type AgingBucket } from '@/domain/calculations';
import type { Area } from '../../area';
import { birr, feesOf, payerOf, totalOf, type Santim } from '../../data/fees';
import { daysAfter } from '../../data/moments';
import { refundsOf } from '../../data/refunds';

/**
 * Gives the aging table its keys and their order. Since the table is built from this list, a
 * bucket nobody falls into still appears with a zero sum, and one missing here would count in the
 * total but not show in the table.
 */
const BUCKETS: readonly AgingBucket[] = ['CURRENT', 'DAYS_1_30', 'DAYS_31_60', 'DAYS_61_90', 'DAYS_90_PLUS'];

/** What the books come to. Every figure is summed up from the invoices, payments and refunds themselves. */
const reports: Area = school => {
  const { records, now, get } = school;
  const can = ['finance:view', 'FULL'] as const;

  get('/finance/reports/collection', { can }, () => {
    const books = feesOf(school);
    const issued = books.invoices.filter(({ isDraft }) => !isDraft);
    // Invoices carry the pupil but not the grade, so this saves a search through the pupils for
    // each invoice and grade.
    const gradeOf = new Map(records.pupils.map(({ id, gradeId }) => [id, gradeId]));
    // Used for the whole school and again for each grade, so both are reckoned alike. A pupil with
    // three invoices counts as one student.
    const describe = (invoices: typeof issued) => {
      const { billed, collected, outstanding } = books.sumUp(invoices);
      return {
        students: new Set(invoices.map(({ pupilId }) => pupilId)).size,
        billed: birr(billed),
        collected: birr(collected),
        outstanding: birr(outstanding),
        collectionRate: collectionRate(money(billed), money(collected)),
      };
    };
    const refunded = totalOf(refundsOf(school).filter(({ status }) => status === 'PAID'));
    // What has gone back whole is not among what was collected.
    const returned = totalOf(books.payments.filter(({ status }) => status === 'REFUNDED'));
    // Collected is taken out so that the totals show netCollected in its place; the rows by grade
    // keep theirs.
    const { collected, ...totals } = describe(issued);
    // Payments given back whole are already missing from collected, so they are added again before
    // all paid refunds come off. Take payments of 500000 and 100000, the second refunded whole:
    // 500000 + 100000 - 100000 leaves 500000, where a plain subtraction would give 400000.
    return {
      totals: {
        ...totals,
        netCollected: birr(Math.round(Number(collected) * 100) + returned - refunded),
        refunded: birr(refunded),
      },
      items: records.grades.map(({ id, name }) => ({
        gradeLevelId: id,
        gradeLevel: name,
        ...describe(issued.filter(({ pupilId }) => gradeOf.get(pupilId) === id)),
      })),
    };
  });

  get('/finance/reports/outstanding', { can }, () => {
    const books = feesOf(school);
    const today = new Date(daysAfter(now(), 0));
    // Invoices with nothing left to pay drop out, and the rest stand with the earliest due date
    // first. The bucket is fixed once per invoice, so the total, the aging table and the items all
    // rest on the same figures.
    const owed = books.invoices
      .filter(({ isDraft }) => !isDraft)
      .map(invoice => ({ invoice, ...books.standingOf(invoice) }))
      .filter(({ balance }) => balance)
      .map(one => ({ ...one, bucket: agingBucket(new Date(one.dueDate), today) }))
      .sort((a, b) => (a.dueDate < b.dueDate ? -1 : a.dueDate > b.dueDate ? 1 : 0));
    // Starting from 0 lets an empty bucket sum to zero instead of failing.
    const sum = (some: typeof owed) => birr(some.reduce((total: Santim, { balance }) => total + balance, 0));
    return {
      total: sum(owed),
      aging: Object.fromEntries(
        BUCKETS.map(bucket => [bucket, sum(owed.filter(each => each.bucket === bucket))]),
      ),
      items: owed.map(({ invoice, dueDate, bucket, balance }) => {
        const { student, gradeLevel } = payerOf(school, invoice.pupilId);
        return {
          invoiceId: invoice.id,
          student,
          invoiceNumber: invoice.number,
          gradeLevel,
          dueDate,
          bucket,
          balance: birr(balance),
        };
      }),
    };
  });

  get('/finance/reports/transactions', { can }, () => {
    const { payments } = feesOf(school);
    const completed = payments.filter(({ status }) => status === 'COMPLETED');
    // The groups come from the payments themselves, in order of first appearance, so a method or
    // status that no payment has is absent and not shown as zero.
    const by = (key: 'method' | 'status') =>
      [...new Set(payments.map(payment => payment[key]))].map(value => {
        const some = payments.filter(payment => payment[key] === value);
        return { [key]: value, count: some.length, total: birr(totalOf(some)) };
      });
    // Covers payments of all statuses, as does the average below; only the success rate looks at
    // the completed ones alone.
    const total = totalOf(payments);
    // The rate is a percentage with one decimal: 2 of 3 gives 666.67, rounded to 667, then 66.7.
    // Both divisions are guarded, so a school without payments gets 0 and not NaN.
    return {
      count: payments.length,
      successRate: payments.length ? Math.round((completed.length / payments.length) * 1000) / 10 : 0,
      total: birr(total),
      averageAmount: birr(payments.length ? Math.round(total / payments.length) : 0),
      byMethod: by('method'),
      byStatus: by('status'),
    };
  });

  get('/finance/reports/refunds', { can }, () => {
    const all = refundsOf(school);
    const having = (wanted: string) => {
      const some = all.filter(({ status }) => status === wanted);
      return { total: birr(totalOf(some)), count: some.length };
    };
    // Rejected refunds have no sum of their own but do appear among the items. The map makes a new
    // array, so reversing it leaves the stored list as it was.
    return {
      paid: having('PAID'),
      requested: having('REQUESTED'),
      approved: having('APPROVED'),
      items: all
        .map(({ id, pupilId, number, createdAt, reason, amount, status }) => ({
          id,
          student: payerOf(school, pupilId).student.name,
          refundNumber: number,
          createdAt,
          reason,
          amount: birr(amount),
          status,
        }))
        .reverse(),
    };
  });
};

export default reports;
