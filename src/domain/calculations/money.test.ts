/*
 * Checks the money functions at their edges: reading and writing decimal text, rounding, splitting
 * without loss, keeping currencies apart, and display. Most expectations are plain minor units,
 * compared with toBe, which tells 0 from -0, so they also show that no negative zero gets out. The
 * rounding tables matter most to a maintainer, because the functions treat halves below zero
 * differently.
 */
import { describe, expect, it } from 'vitest';
import {
  add,
  allocate,
  allocateByRatio,
  asDecimalString,
  compare,
  equals,
  formatMoney,
  formatMoneyCompact,
  fromDecimalString,
  fromMajorUnits,
  max,
  min,
  money,
  MoneyError,
  multiply,
  negate,
  percentageOf,
  sum,
  toDecimalString,
  zero,
} from './money';

const amounts = (shares: { amount: number }[]) => shares.map(share => share.amount);

// The third decimal alone decides: 1.99499 has a 4 there and stays at 199, while 2.999 carries
// over to 300. A lone point reads as zero.
it.each([
  ['1.345', 135],
  ['1.344', 134],
  ['-1.345', -135],
  ['0.0049', 0],
  ['0.005', 1],
  ['2.999', 300],
  ['1.99499', 199],
  ['5.', 500],
  ['.5', 50],
  ['-.5', -50],
  ['002.5', 250],
  [' 7 ', 700],
  ['.', 0],
  ['-.', 0],
  ['-0.00', 0],
])('reads %j as %d minor units', (text, amount) => {
  expect(fromDecimalString(text).amount).toBe(amount);
});

// Signs other than a leading minus, grouping, exponents and inner spaces are refused instead of
// being guessed at.
it.each(['', '-', '+5', '1,000', '1e3', '1 000', '1.2.3'])('does not read %j', text => {
  expect(() => fromDecimalString(text)).toThrow(
    new MoneyError(`Cannot parse "${text}" as a monetary amount.`),
  );
});

it('refuses amounts that it could not count exactly', () => {
  // Number() already rounds this text to a neighbour, so the whole part is checked before it is
  // multiplied.
  expect(() => fromDecimalString('9007199254740993')).toThrow('exceeds the supported range');
  // Here the whole part passes, but in minor units the amount is one above the largest safe
  // integer, so money() refuses it.
  expect(() => fromDecimalString('90071992547409.92')).toThrow('exceeds the safe integer range');
  expect(() => add(money(Number.MAX_SAFE_INTEGER), money(1))).toThrow('exceeds the safe integer range');
  expect(() => money(2.5)).toThrow(
    'Money must be an integer number of minor units, received 2.5. Use fromMajorUnits() to convert a decimal amount.',
  );
  expect(() => fromMajorUnits(NaN)).toThrow('Cannot convert NaN to money.');
});

it('writes two decimals', () => {
  // -5 needs padding to 005 before the point can go in.
  expect([12345, -5, 0, 100, -345].map(amount => toDecimalString(money(amount)))).toEqual([
    '123.45',
    '-0.05',
    '0.00',
    '1.00',
    '-3.45',
  ]);
  expect([null, 12.5, '7'].map(value => asDecimalString(value))).toEqual(['0.00', '12.50', '7.00']);
  // A number this large turns into text with an exponent, which the reader does not accept.
  expect(() => asDecimalString(1e21)).toThrow('Cannot parse "1e+21"');
});

describe('rounding', () => {
  // 1.005 * 100 falls just short of 100.5 in floating point, hence 100. For true halves below
  // zero, fromMajorUnits and multiply go up (-2.5 becomes -2), while percentageOf goes away from
  // zero (-2.5 becomes -3).
  it.each([
    [fromMajorUnits(1.005), 100],
    [fromMajorUnits(0.125), 13],
    [fromMajorUnits(-0.125), -12],
    [percentageOf(money(105), 15), 16],
    [percentageOf(money(-105), 15), -16],
    [percentageOf(money(10), 25), 3],
    [percentageOf(money(-10), 25), -3],
    [percentageOf(money(-1), 10), 0],
    [multiply(money(5), 0.5), 3],
    [multiply(money(-5), 0.5), -2],
    [multiply(money(-1), 0.5), 0],
    [negate(zero()), 0],
  ])('%j', (result, amount) => {
    expect(result.amount).toBe(amount);
  });
});

describe('splitting', () => {
  // 100 in three parts is 33 each with 1 left over, which the first part gets. Negative amounts
  // mirror this, with units of -1.
  it.each([
    [100, 3, [34, 33, 33]],
    [-100, 3, [-34, -33, -33]],
    [5, 8, [1, 1, 1, 1, 1, 0, 0, 0]],
    [-1, 2, [-1, 0]],
  ])('%d into %d parts', (amount, parts, shares) => {
    expect(amounts(allocate(money(amount), parts))).toEqual(shares);
  });

  // 10 over seven equal ratios truncates to 1 each, and the 3 left over go to the first three.
  it.each([
    [100, [3, 1], [75, 25]],
    [100, [1, 2], [34, 66]],
    [101, [0, 1, 1], [1, 50, 50]],
    [-100, [1, 2], [-34, -66]],
    [10, [1, 1, 1, 1, 1, 1, 1], [2, 2, 2, 1, 1, 1, 1]],
  ])('%d by %j', (amount, ratios, shares) => {
    expect(amounts(allocateByRatio(money(amount), ratios))).toEqual(shares);
  });

  it('refuses what cannot be shared', () => {
    expect(() => allocate(money(1), 2.5)).toThrow('Cannot split money into 2.5 parts.');
    expect(() => allocate(money(1), 0)).toThrow('Cannot split money into 0 parts.');
    // An empty list has a sum of zero, so there is nothing to divide by.
    expect(() => allocateByRatio(money(1), [])).toThrow('Allocation weights must sum to a positive number.');
  });
});

it('keeps currencies apart', () => {
  // Asking whether two amounts are equal is allowed across currencies; ordering or combining them
  // throws.
  expect(equals(zero(), zero('USD'))).toBe(false);
  for (const combine of [add, compare, min, max]) {
    expect(() => combine(zero(), zero('USD'))).toThrow(new MoneyError('Cannot combine ETB with USD.'));
  }
  // No currency is passed, so the sum has to take it from the first amount and not from the
  // default.
  expect(sum([money(5, 'USD'), money(6, 'USD')])).toEqual(money(11, 'USD'));
  expect(sum([], 'USD')).toEqual(zero('USD'));
});

// The unit is picked before rounding, so 999,999.99 shows as 1,000K and not as 1M. Below a
// thousand the compact form keeps its decimals unless the amount is whole.
it.each([
  [formatMoney(money(123450)), 'Br 1,234.50'],
  [formatMoney(money(-123450)), '-Br 1,234.50'],
  [formatMoney(money(123450), { display: 'code' }), 'ETB 1,234.50'],
  [formatMoney(money(-123450), { display: 'none' }), '-1,234.50'],
  [formatMoney(money(5, 'USD')), '$ 0.05'],
  [formatMoney(money(100000), { compactWholeAmounts: true }), 'Br 1,000'],
  [formatMoney(money(100050), { compactWholeAmounts: true }), 'Br 1,000.50'],
  [formatMoneyCompact(money(99999)), 'Br 999.99'],
  [formatMoneyCompact(money(50000)), 'Br 500'],
  [formatMoneyCompact(money(100000)), 'Br 1K'],
  [formatMoneyCompact(money(125000, 'USD')), '$ 1.3K'],
  [formatMoneyCompact(money(123456789)), 'Br 1.2M'],
  [formatMoneyCompact(money(-120000000)), '-Br 1.2M'],
  [formatMoneyCompact(money(99999999)), 'Br 1,000K'],
  [formatMoneyCompact(money(100000000000)), 'Br 1B'],
])('shows %j', (text, expected) => {
  expect(text).toBe(expected);
});
