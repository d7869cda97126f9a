/*
 * Checks the fee arithmetic of './invoices': how discounts and tax build up an invoice, what
 * standing and age a bill has, and how a payment spreads over open invoices. Small builders make
 * the lines and discounts, so that a case names little more than the figures it turns on. Amounts
 * are whole santim, so money(185) stands for 1.85 birr. The expected figures depend on the order
 * of the discounts and on rounding line by line, so a change to either in computeInvoice shows up
 * here.
 */
import { describe, expect, it } from 'vitest';
import {
  agingBucket,
  allocatePayment,
  collectionRate,
  computeInvoice,
  daysOverdue,
  type FeeDiscount,
  type FeeLine,
  FeeComputationError,
  invoiceStanding,
} from './invoices';
import { money, MoneyError, zero } from './money';

/**
 * Without the third argument `taxable` is undefined, which leaves the tax to the category.
 */
const line = (category: FeeLine['category'], amount: number, taxable?: boolean): FeeLine => ({
  key: category,
  category,
  description: `${category} fee`,
  amount: money(amount),
  taxable,
});
/**
 * Called without categories, this gives an empty list, which counts as a discount for all lines.
 */
const percent = (value: number, ...categories: FeeLine['category'][]): FeeDiscount => ({
  key: 'p',
  name: 'Sibling',
  kind: 'PERCENTAGE',
  value,
  categories,
});
const fixed = (value: number): FeeDiscount => ({ key: 'f', name: 'Grant', kind: 'FIXED', value });

describe('an invoice', () => {
  it('takes one discount after the other off what is left, then adds the tax', () => {
    const invoice = computeInvoice({
      lines: [line('TUITION', 900), line('LIBRARY', 50)],
      discounts: [percent(10, 'TUITION'), fixed(100)],
      taxPercent: 15,
    });
    // 10% takes 90 off tuition and leaves 810 and 50. The fixed 100 is then split 94 and 5 by
    // those remainders, and the santim left over goes to the first line: 90 + 95 = 185. Tax is 15%
    // of 715, 107.25, rounded to 107.
    expect(invoice.lines).toMatchObject([
      { discount: money(185), net: money(715), taxable: true, tax: money(107), total: money(822) },
      { discount: money(5), net: money(45), taxable: false, tax: zero(), total: money(45) },
    ]);
    expect(invoice).toMatchObject({
      subtotal: money(950),
      discountTotal: money(190),
      taxTotal: money(107),
      total: money(867),
      applied: [
        { key: 'p', amount: money(90) },
        { key: 'f', amount: money(100) },
      ],
    });
  });

  // In the rounding case 12.5% of 333 is 41.625 and of 334 is 41.75, so the lines give 126
  // together, where 12.5% of the whole 1000 would be 125. In the last case the first discount uses
  // up the line and the third matches no line, so neither 900% nor -1% gets as far as the check of
  // its value.
  it.each<[string, FeeLine[], FeeDiscount[], number[]]>([
    ['never more than the line', [line('CLUB', 3000)], [fixed(5000)], [3000]],
    [
      'rounded line by line',
      [line('TUITION', 333), line('TUITION', 333), line('TUITION', 334)],
      [percent(12.5)],
      [42, 42, 42],
    ],
    [
      'with the odd santim on the first line',
      [line('TUITION', 100), line('SPORTS', 50), line('SPORTS', 50)],
      [percent(100, 'TUITION'), fixed(99)],
      [101, 49, 49],
    ],
    [
      'skipped unseen when nothing is left for it',
      [line('CLUB', 10)],
      [percent(100), percent(900), percent(-1, 'LIBRARY')],
      [10],
    ],
  ])('discounts are %s', (_, lines, discounts, expected) => {
    expect(computeInvoice({ lines, discounts }).lines.map(({ discount }) => discount.amount)).toEqual(
      expected,
    );
  });

  it('lets a line say itself whether it is taxed', () => {
    // Both flags go against what the category would decide, so the test fails if an explicit false
    // is treated as not given.
    const lines = [line('TUITION', 100, false), line('CLUB', 100, true)];
    expect(computeInvoice({ lines, taxPercent: 15 }).lines.map(({ tax }) => tax.amount)).toEqual([0, 15]);
  });

  it('is empty without lines', () => {
    // The rate of 150% raises no error because an empty invoice is returned before the rate is
    // looked at.
    expect(computeInvoice({ lines: [], taxPercent: 150 })).toMatchObject({ lines: [], total: zero() });
  });

  it.each([
    [
      { lines: [line('CLUB', 1), { ...line('CLUB', 1), amount: money(1, 'USD') }] },
      'An invoice cannot mix ETB and USD.',
    ],
    [{ lines: [line('CLUB', -1)] }, '"CLUB fee" has a negative amount.'],
    [{ lines: [line('CLUB', 1)], taxPercent: 101 }, 'A tax rate of 101% is not a rate.'],
    [
      { lines: [line('CLUB', 1)], discounts: [percent(120)] },
      '"Sibling" is 120%, which is not a percentage.',
    ],
    [{ lines: [line('CLUB', 1)], discounts: [fixed(-1)] }, '"Grant" is a negative amount.'],
  ])('%# is refused', (input, message) => {
    expect(() => computeInvoice(input)).toThrow(new FeeComputationError(message));
  });

  it('does not round a fixed discount that is no whole santim', () => {
    // The error comes from money(), not from the invoice rules, hence the other error class.
    expect(() => computeInvoice({ lines: [line('CLUB', 9)], discounts: [fixed(1.5)] })).toThrow(MoneyError);
  });
});

// The due date is the 10th. Payment is looked at before the date, so a bill paid in full or beyond
// stays PAID after it, and the whole of the due day still counts as in time.
it.each([
  [1000, '2024-09-30T00:00Z', 'PAID'],
  [1200, '2024-09-30T00:00Z', 'PAID'],
  [400, '2024-09-10T23:59Z', 'PARTIALLY_PAID'],
  [400, '2024-09-11T00:00Z', 'OVERDUE'],
  [0, '2024-09-01T00:00Z', 'ISSUED'],
])('%d of 1000 paid at %s: %s', (paid, asOf, standing) => {
  const balance = {
    total: money(1000),
    paid: money(paid),
    dueDate: new Date('2024-09-10'),
    asOf: new Date(asOf),
  };
  expect(invoiceStanding(balance)).toBe(standing);
  // A settled status wins over whatever the amounts and dates would give.
  expect(invoiceStanding({ ...balance, settled: 'CANCELLED' })).toBe('CANCELLED');
});

it('counts days between dates, not spans of 24 hours', () => {
  // Only two hours lie between these instants, but midnight UTC does too.
  expect(daysOverdue(new Date('2024-09-10T23:00Z'), new Date('2024-09-11T01:00Z'))).toBe(1);
  const due = new Date('2024-01-01');
  // Date.UTC rolls days over, so -1 gives 31 December and 91 gives 1 April. The offsets sit on
  // both sides of each bucket's limit.
  const buckets = [-1, 0, 1, 30, 31, 60, 61, 90, 91].map(days =>
    agingBucket(due, new Date(Date.UTC(2024, 0, 1 + days))),
  );
  expect(buckets).toEqual([
    'CURRENT',
    'CURRENT',
    'DAYS_1_30',
    'DAYS_1_30',
    'DAYS_31_60',
    'DAYS_31_60',
    'DAYS_61_90',
    'DAYS_61_90',
    'DAYS_90_PLUS',
  ]);
});

describe('a payment', () => {
  // Listed out of order on purpose: sorted, it runs b, c, a. The paid-up c lies between the
  // others, so the test fails if the loop stops there instead of passing over it.
  const open = [
    { id: 'a', dueDate: new Date('2024-10-01'), outstanding: money(1000) },
    { id: 'c', dueDate: new Date('2024-09-01'), outstanding: zero() },
    { id: 'b', dueDate: new Date('2024-09-01'), outstanding: money(800) },
  ];
  it.each([
    [1500, { b: 800, a: 700 }, 0],
    [2000, { b: 800, a: 1000 }, 200],
    [0, {}, 0],
  ])('of %d goes to what was due first', (paid, expected, left) => {
    const { allocations, unapplied } = allocatePayment(money(paid), open);
    const paidOff = allocations.map(({ invoiceId, amount }) => [invoiceId, amount.amount]);
    // Comparing lists of pairs checks the order of the allocations as well as their amounts.
    expect(paidOff).toEqual(Object.entries(expected));
    expect(unapplied).toEqual(money(left));
  });

  it('is not negative', () => {
    expect(() => allocatePayment(money(-1), open)).toThrow('A payment cannot be negative.');
  });
});

// More collected than billed gives a rate above 100, and nothing billed counts as 100 whatever
// came in.
it.each([
  [300, 100, 33.3],
  [3, 2, 66.7],
  [100, 150, 150],
  [0, 50, 100],
])('of %d billed, %d collected is %d %%', (billed, collected, rate) => {
  expect(collectionRate(money(billed), money(collected))).toBe(rate);
});
