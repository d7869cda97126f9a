/*
 * Turns fee lines, discounts and a tax rate into an invoice, and then answers what such an
 * invoice's state is once payments come in. computeInvoice works in a fixed order: it checks the
 * lines, lets each discount work on what earlier ones left, taxes the net of each line, and adds
 * up the columns. Rounding happens per line, so the totals are sums of rounded figures and not
 * percentages of a sum. The functions for standing, ageing and payments are separate from it and
 * share the UTC day count of daysOverdue. Nothing here keeps state or changes its input; "now" is
 * passed in as `asOf`.
 */
import {
  type DiscountValueKind,
  type FeeCategory,
  type StudentInvoiceStatus,
  TAXABLE_FEE_CATEGORIES,
} from '../fees';
import {
  add,
  allocateByRatio,
  equals,
  isNegative,
  isPositive,
  min,
  type Money,
  money,
  percentageOf,
  subtract,
  sum,
  zero,
} from './money';

export interface FeeLine {
  key: string;
  category: FeeCategory;
  description: string;
  /**
   * In minor units, not negative, and in the same currency as the other lines of the invoice.
   */
  amount: Money;
  /** When not given, the category decides. */
  taxable?: boolean;
}

export interface FeeDiscount {
  key: string;
  name: string;
  kind: DiscountValueKind;
  /** A percentage, or a fixed number of minor units. */
  value: number;
  /** The lines it is for; all when there are none. */
  categories?: readonly FeeCategory[];
}

/**
 * The order of the discounts matters, since each is worked out on what the ones before it left.
 * Without a tax rate no tax is added.
 */
export interface InvoiceInput {
  lines: readonly FeeLine[];
  discounts?: readonly FeeDiscount[];
  taxPercent?: number;
}

/**
 * Holds net = gross - discount and total = net + tax, in whole minor units.
 */
export interface ComputedLine {
  key: string;
  category: FeeCategory;
  description: string;
  taxable: boolean;
  gross: Money;
  discount: Money;
  net: Money;
  tax: Money;
  total: Money;
}

/**
 * What one discount took off all its lines together. One that took off nothing has no entry.
 */
export interface AppliedDiscount {
  key: string;
  name: string;
  amount: Money;
}

export interface ComputedInvoice {
  lines: ComputedLine[];
  applied: AppliedDiscount[];
  subtotal: Money;
  discountTotal: Money;
  taxTotal: Money;
  total: Money;
}

/**
 * Marks input that the fee rules refuse. Errors of the money functions, such as a fixed discount
 * of 1.5 minor units, pass through as MoneyError.
 */
export class FeeComputationError extends Error {
  override name = 'FeeComputationError';
}

export const isTaxableCategory = (category: FeeCategory) => TAXABLE_FEE_CATEGORIES.includes(category);

/**
 * Needs at least one line, because the first sets the currency that the others are held to.
 */
function checkLines(lines: readonly FeeLine[]) {
  const { currency } = lines[0].amount;
  for (const { amount, description } of lines) {
    if (amount.currency !== currency) {
      throw new FeeComputationError(`An invoice cannot mix ${currency} and ${amount.currency}.`);
    }
    if (isNegative(amount)) throw new FeeComputationError(`"${description}" has a negative amount.`);
  }
}

/** What a discount takes off each of the amounts that earlier discounts left. */
function discountShares({ kind, name, value }: FeeDiscount, remaining: Money[], base: Money): Money[] {
  if (kind === 'PERCENTAGE') {
    if (value < 0 || value > 100) {
      throw new FeeComputationError(`"${name}" is ${value}%, which is not a percentage.`);
    }
    // Rounds each line by itself: 12.5% of 333, 333 and 334 is 42 each, 126 in all.
    return remaining.map(amount => percentageOf(amount, value));
  }
  if (value < 0) throw new FeeComputationError(`"${name}" is a negative amount.`);
  // Capped at what is left, then shared in proportion to it: 100 over 810 and 50 gives 95 and 5.
  // The weights add up to `base`, which the caller has found to be positive, as allocateByRatio
  // requires.
  return allocateByRatio(
    min(money(value, base.currency), base),
    remaining.map(({ amount }) => amount),
  );
}

export function computeInvoice({ lines, discounts = [], taxPercent = 0 }: InvoiceInput): ComputedInvoice {
  // Must come before checkLines, which reads the first line. With no line to take a currency from,
  // the zeros are in the default one.
  if (!lines.length) {
    return {
      lines: [],
      applied: [],
      subtotal: zero(),
      discountTotal: zero(),
      taxTotal: zero(),
      total: zero(),
    };
  }
  checkLines(lines);
  if (taxPercent < 0 || taxPercent > 100) {
    throw new FeeComputationError(`A tax rate of ${taxPercent}% is not a rate.`);
  }

  // Carries the invoice's currency, since adding or subtracting a zero in another one would throw.
  const nothing = zero(lines[0].amount.currency);
  // Running discount per line, under the same index as `lines`.
  const takenOff = lines.map(() => nothing);
  const applied: AppliedDiscount[] = [];
  for (const discount of discounts) {
    const { categories } = discount;
    // Keeps indexes instead of lines, so that the shares can be booked back to the right place in
    // `takenOff`.
    const eligible = [...lines.keys()].filter(
      index => !categories?.length || categories.includes(lines[index].category),
    );
    const remaining = eligible.map(index => subtract(lines[index].amount, takenOff[index]));
    // The currency is given for the case that no line is eligible; the sum is then zero and the
    // discount is skipped.
    const base = sum(remaining, nothing.currency);
    // Nothing left to discount. Going on would give allocateByRatio weights that add up to zero,
    // which it refuses. The value of a skipped discount is not checked.
    if (!isPositive(base)) continue;

    const shares = discountShares(discount, remaining, base);
    eligible.forEach((index, position) => {
      // `shares` follows the order of `eligible`, not that of `lines`.
      takenOff[index] = add(takenOff[index], shares[position]);
    });
    const amount = sum(shares);
    // A small percentage can round to nothing, as 10% of 4 does, and is then not listed.
    if (isPositive(amount)) applied.push({ key: discount.key, name: discount.name, amount });
  }

  const computed = lines.map((line, index): ComputedLine => {
    // The category steps in only for undefined, so an explicit false keeps a line untaxed.
    const { key, category, description, amount: gross, taxable = isTaxableCategory(category) } = line;
    const discount = takenOff[index];
    const net = subtract(gross, discount);
    const tax = taxable ? percentageOf(net, taxPercent) : nothing;
    return { key, category, description, taxable, gross, discount, net, tax, total: add(net, tax) };
  });
  const totalOf = (part: 'gross' | 'discount' | 'tax' | 'total') => sum(computed.map(line => line[part]));
  const invoice = {
    lines: computed,
    applied,
    subtotal: totalOf('gross'),
    discountTotal: totalOf('discount'),
    taxTotal: totalOf('tax'),
    total: totalOf('total'),
  };

  // No family is asked for an amount that the invoice itself does not add up to.
  const expected = add(subtract(invoice.subtotal, invoice.discountTotal), invoice.taxTotal);
  // Compares the total built up from lines with the one built up from columns, so a later change
  // that breaks one of them throws instead of returning a wrong bill.
  if (!equals(expected, invoice.total)) {
    throw new FeeComputationError(
      `Invoice lines total ${invoice.total.amount} but subtotal − discount + tax is ${expected.amount}.`,
    );
  }
  return invoice;
}

export interface InvoiceBalance {
  /** A status that ends the question, such as CANCELLED. */
  settled?: StudentInvoiceStatus | null;
  total: Money;
  paid: Money;
  dueDate: Date;
  asOf: Date;
}

/**
 * The order of the questions decides: a paid bill is never overdue, and a partly paid one is
 * overdue once its date has passed.
 */
export function invoiceStanding({
  settled,
  total,
  paid,
  dueDate,
  asOf,
}: InvoiceBalance): StudentInvoiceStatus {
  if (settled) return settled;
  // Overpaying counts as paid, and so does a total of zero without any payment.
  if (!isPositive(subtract(total, paid))) return 'PAID';
  if (daysOverdue(dueDate, asOf) > 0) return 'OVERDUE';
  return isPositive(paid) ? 'PARTIALLY_PAID' : 'ISSUED';
}

const DAY_MS = 86_400_000;
/**
 * Rounding down to the UTC day makes 23:00 and 01:00 the next morning one day apart, though only
 * two hours lie between.
 */
const dayNumber = (instant: Date) => Math.floor(instant.getTime() / DAY_MS);

/** Whole days from one UTC date to the other; negative before the due date. */
export const daysOverdue = (dueDate: Date, asOf: Date) => dayNumber(asOf) - dayNumber(dueDate);

export type AgingBucket = 'CURRENT' | 'DAYS_1_30' | 'DAYS_31_60' | 'DAYS_61_90' | 'DAYS_90_PLUS';

/**
 * Upper limits are inclusive: day 30 is still in DAYS_1_30, day 31 in the next bucket. The due day
 * itself is CURRENT.
 */
export function agingBucket(dueDate: Date, asOf: Date): AgingBucket {
  const days = daysOverdue(dueDate, asOf);
  if (days <= 0) return 'CURRENT';
  if (days <= 30) return 'DAYS_1_30';
  if (days <= 60) return 'DAYS_31_60';
  return days <= 90 ? 'DAYS_61_90' : 'DAYS_90_PLUS';
}

export interface OpenInvoice {
  id: string;
  dueDate: Date;
  outstanding: Money;
}

export interface PaymentAllocation {
  invoiceId: string;
  amount: Money;
}

/** Pays off a pupil's open invoices, the one due first before the others. */
export function allocatePayment(payment: Money, invoices: readonly OpenInvoice[]) {
  if (isNegative(payment)) throw new FeeComputationError('A payment cannot be negative.');
  // Sorts a copy, as sort() works in place and the list belongs to the caller. The id settles
  // equal due dates, so the outcome does not depend on the order passed in.
  const inOrder = [...invoices].sort(
    (a, b) => a.dueDate.getTime() - b.dueDate.getTime() || a.id.localeCompare(b.id),
  );
  const allocations: PaymentAllocation[] = [];
  let unapplied = payment;
  for (const { id, outstanding } of inOrder) {
    // Stops once the money is used up, whereas an invoice with nothing outstanding is merely
    // passed over.
    if (!isPositive(unapplied)) break;
    if (!isPositive(outstanding)) continue;
    const amount = min(unapplied, outstanding);
    allocations.push({ invoiceId: id, amount });
    unapplied = subtract(unapplied, amount);
  }
  // The allocations and `unapplied` add up to the payment: 2000 against 800 and 1000 leaves 200.
  return { allocations, unapplied };
}

/** How much of what was billed has come in, in percent with one decimal. */
export const collectionRate = (billed: Money, collected: Money) =>
  billed.amount === 0 ? 100 : Math.round((collected.amount / billed.amount) * 1000) / 10;
