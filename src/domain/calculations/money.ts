/*
 * Represents money as whole minor units with a currency, and does the arithmetic, splitting, text
 * conversion and display for it. Results that are amounts go through money(), which refuses
 * fractions and integers too large to be exact, so the functions need not repeat those checks. Two
 * amounts are combined or ordered only in the same currency; otherwise a MoneyError is thrown.
 * Values are never changed, each operation returns an amount. Floating point comes in just where a
 * factor, percentage, ratio or major unit does, and is rounded or truncated before it becomes
 * money again.
 */
import type { Currency } from '../peopleAndPlaces';
import { roundHalfAway } from './rounding';

/** A whole number of minor units (santim or cents), so that no sum ever loses a fraction. */
export interface Money {
  readonly amount: number;
  readonly currency: Currency;
}

export class MoneyError extends Error {
  override name = 'MoneyError';
}

export const MINOR_UNITS_PER_MAJOR = 100;

/**
 * The mapped type demands a symbol for each currency, so adding one to Currency does not compile
 * until it has an entry here.
 */
const SYMBOLS: { readonly [C in Currency]: string } = { ETB: 'Br', USD: '$' };

export function money(amount: number, currency: Currency = 'ETB'): Money {
  // NaN and the infinities are no integers either and stop here.
  if (!Number.isInteger(amount)) {
    throw new MoneyError(
      `Money must be an integer number of minor units, received ${amount}. Use fromMajorUnits() to convert a decimal amount.`,
    );
  }
  if (!Number.isSafeInteger(amount)) throw new MoneyError(`Amount ${amount} exceeds the safe integer range.`);
  // Arithmetic can bring forth a negative zero, which is no amount of money.
  return { amount: amount || 0, currency };
}

export const zero = (currency: Currency = 'ETB') => money(0, currency);

/**
 * Rounds the floating-point product, so 1.005 gives 100, and halves go up: -0.125 gives -12.
 * fromDecimalString reads the digits themselves and gives 101 for "1.005".
 */
export function fromMajorUnits(value: number, currency: Currency = 'ETB'): Money {
  if (!Number.isFinite(value)) throw new MoneyError(`Cannot convert ${value} to money.`);
  return money(Math.round(value * MINOR_UNITS_PER_MAJOR), currency);
}

/**
 * The result is a floating-point number; in this module only the display functions use it.
 */
export const toMajorUnits = ({ amount }: Money) => amount / MINOR_UNITS_PER_MAJOR;

/** Reads "1234.5". A third decimal rounds the second, 5 upwards; those behind it are ignored. */
export function fromDecimalString(text: string, currency: Currency = 'ETB'): Money {
  // The point has a group of its own, so that a lone "." can be told from text with neither digits
  // nor point, which is refused.
  const parts = /^(-?)(\d*)(?:(\.)(\d*))?$/.exec(text.trim());
  if (!parts || !(parts[2] || parts[3])) {
    throw new MoneyError(`Cannot parse "${text}" as a monetary amount.`);
  }
  const [, minus, digits, , decimals = ''] = parts;
  const whole = Number(digits);
  // Above this limit Number() may already have changed the digits, so the check comes before the
  // multiplication.
  if (whole > Number.MAX_SAFE_INTEGER) {
    throw new MoneyError(`Amount "${text}" exceeds the supported range.`);
  }
  // Padding on the right makes the 5 of "1.5" fifty minor units, not five.
  const minor = Number(decimals.slice(0, 2).padEnd(2, '0'));
  // The rounding unit is added to the whole count, so it carries by itself: "2.999" is 200 + 99 +
  // 1 = 300.
  const amount = whole * MINOR_UNITS_PER_MAJOR + minor + (Number(decimals.charAt(2)) >= 5 ? 1 : 0);
  // The sign comes last, so halves round away from zero: "-1.345" gives -135.
  return money(minus ? -amount : amount, currency);
}

/** The amount in major units with two decimals, for storing and sending: "-1234.50". */
export function toDecimalString({ amount }: Money): string {
  // Three digits at least, so that one is left before the point: 5 becomes 005 and then "0.05".
  const digits = String(Math.abs(amount)).padStart(3, '0');
  return `${amount < 0 ? '-' : ''}${digits.slice(0, -2)}.${digits.slice(-2)}`;
}

/**
 * Null and undefined become "0.00". Numbers go through their text form, so one that prints with an
 * exponent is refused.
 */
export const asDecimalString = (value: string | number | null | undefined, currency: Currency = 'ETB') =>
  toDecimalString(fromDecimalString(String(value ?? 0), currency));

function requireSameCurrency(a: Money, b: Money) {
  if (a.currency !== b.currency) {
    throw new MoneyError(`Cannot combine ${a.currency} with ${b.currency}.`);
  }
}

export function add(a: Money, b: Money): Money {
  requireSameCurrency(a, b);
  return money(a.amount + b.amount, a.currency);
}

export function subtract(a: Money, b: Money): Money {
  requireSameCurrency(a, b);
  return money(a.amount - b.amount, a.currency);
}

/** The total; `currency` is only for an empty list. */
export const sum = (amounts: readonly Money[], currency: Currency = 'ETB') =>
  amounts.reduce(add, zero(amounts[0]?.currency ?? currency));

/**
 * Math.round takes halves upwards, also below zero: 2.5 gives 3 and -2.5 gives -2.
 */
export function multiply({ amount, currency }: Money, factor: number): Money {
  if (!Number.isFinite(factor)) throw new MoneyError(`Cannot multiply money by ${factor}.`);
  return money(Math.round(amount * factor), currency);
}

/**
 * Takes halves away from zero, unlike multiply, so a charge and its reversal round to the same
 * size: 25% of 10 is 3, of -10 is -3.
 */
export function percentageOf({ amount, currency }: Money, percent: number): Money {
  if (!Number.isFinite(percent)) throw new MoneyError(`Cannot apply a percentage of ${percent}.`);
  return money(roundHalfAway((amount * percent) / 100), currency);
}

/** Hands the units that equal or proportional shares leave over to the first shares, one each. */
function shareOut({ amount, currency }: Money, shares: readonly number[]): Money[] {
  // Has the sign of the amount, because the callers cut their shares towards zero.
  let left = amount - shares.reduce((total, share) => total + share, 0);
  return shares.map(share => {
    // One unit of that sign while anything is left, then 0. For 100 in three parts the shares 33,
    // 33, 33 leave 1 and become 34, 33, 33.
    const unit = Math.sign(left);
    left -= unit;
    return money(share + unit, currency);
  });
}

/** Splits an amount into equal parts that add up to it again. */
export function allocate(total: Money, parts: number): Money[] {
  if (!Number.isInteger(parts) || parts < 1) {
    throw new MoneyError(`Cannot split money into ${parts} parts.`);
  }
  // Taking the remainder off first makes the division exact. The remainder has the sign of the
  // amount: -100 in three parts is -99 / 3 = -33, with -1 left over.
  const share = (total.amount - (total.amount % parts)) / parts;
  return shareOut(total, new Array<number>(parts).fill(share));
}

/** Splits an amount in proportion to the ratios; the parts add up to it again. */
export function allocateByRatio(total: Money, ratios: readonly number[]): Money[] {
  const whole = ratios.reduce((sumOfRatios, ratio) => sumOfRatios + ratio, 0);
  // Written as a negation so that NaN is refused too.
  if (!(whole > 0)) throw new MoneyError('Allocation weights must sum to a positive number.');
  return shareOut(
    total,
    ratios.map(ratio => Math.trunc((total.amount * ratio) / whole)),
  );
}

export const isZero = ({ amount }: Money) => amount === 0;
export const isPositive = ({ amount }: Money) => amount > 0;
export const isNegative = ({ amount }: Money) => amount < 0;

/**
 * Usable as an order for sorting, but it throws on mixed currencies, and so do the functions below
 * that build on it. `equals` just answers false.
 */
export function compare(a: Money, b: Money): -1 | 0 | 1 {
  requireSameCurrency(a, b);
  if (a.amount === b.amount) return 0;
  return a.amount > b.amount ? 1 : -1;
}

export const equals = (a: Money, b: Money) => a.currency === b.currency && a.amount === b.amount;
export const greaterThan = (a: Money, b: Money) => compare(a, b) > 0;
export const lessThan = (a: Money, b: Money) => compare(a, b) < 0;
export const min = (a: Money, b: Money) => (lessThan(a, b) ? a : b);
export const max = (a: Money, b: Money) => (greaterThan(a, b) ? a : b);
/**
 * Negating zero gives -0, which money() turns back into 0.
 */
export const negate = ({ amount, currency }: Money) => money(-amount, currency);
export const absolute = ({ amount, currency }: Money) => money(Math.abs(amount), currency);

export interface MoneyFormat {
  locale?: string;
  display?: 'symbol' | 'code' | 'none';
  /** Leaves out the decimals of a whole amount. */
  compactWholeAmounts?: boolean;
}

const DEFAULT_LOCALE = 'en-ET';

/**
 * Puts the sign before the symbol, "-Br 5.00", so callers must format the amount without its sign.
 * With 'none' there is no trailing space either.
 */
const label = ({ amount, currency }: Money, display: MoneyFormat['display']) => {
  const sign = amount < 0 ? '-' : '';
  if (display === 'none') return sign;
  return `${sign}${display === 'code' ? currency : SYMBOLS[currency]} `;
};

/** "Br 1,234.50" */
export function formatMoney(
  value: Money,
  { locale = DEFAULT_LOCALE, display = 'symbol', compactWholeAmounts = false }: MoneyFormat = {},
): string {
  // Whole means no odd minor units: 100000 shows as "Br 1,000", while 100050 keeps both decimals.
  const decimals = compactWholeAmounts && value.amount % MINOR_UNITS_PER_MAJOR === 0 ? 0 : 2;
  const number = new Intl.NumberFormat(locale, {
    minimumFractionDigits: decimals,
    maximumFractionDigits: decimals,
    useGrouping: true,
  });
  return label(value, display) + number.format(Math.abs(toMajorUnits(value)));
}

/** "Br 1.2M" */
export function formatMoneyCompact(value: Money, locale: string = DEFAULT_LOCALE): string {
  // The unit follows the size without the sign, so debts shorten just as credits do.
  const magnitude = Math.abs(toMajorUnits(value));
  const [step, suffix] =
    magnitude >= 1e9 ? [1e9, 'B'] : magnitude >= 1e6 ? [1e6, 'M'] : magnitude >= 1e3 ? [1e3, 'K'] : [1, ''];
  // Below a thousand nothing is shortened, and 99999 shows in full as "Br 999.99".
  if (!suffix) return formatMoney(value, { locale, compactWholeAmounts: true });
  const number = new Intl.NumberFormat(locale, { maximumFractionDigits: 1, useGrouping: true });
  // Rounding to one decimal comes after the unit is chosen: 1,250 becomes 1.3K, and 999,999.99
  // becomes 1,000K.
  return label(value, 'symbol') + number.format(magnitude / step) + suffix;
}
