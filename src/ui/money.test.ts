/*
 * Pins down how amounts are written, shortened, added and tested for zero. formatBirr and money
 * differ on purpose in these tables: the first takes only text that is a number as a whole and
 * puts the minus after the currency, the second reads a leading number and puts the minus before
 * it.
 */
import { expect, it } from 'vitest';
import {
  formatBirr,
  formatBirrCompact,
  formatMoney,
  invoiceStatusLabel,
  isZero,
  money,
  sumOf,
} from '@/ui/money';

it.each([
  [1234, 'ETB 1,234.00'],
  [-1234, 'ETB -1,234.00'],
  [' 12 ', 'ETB 12.00'],
  [1.005, 'ETB 1.00'],
  ['12 birr', '—'],
  [' ', '—'],
  [null, '—'],
  [Infinity, '—'],
])('writes %s birr as %s', (amount, text) => expect(formatBirr(amount)).toBe(text));

// The unit is chosen before rounding: 999,999 is below a million, so it is divided by 1000, and
// 999.999 rounds to "1,000K".
it.each([
  [9999.5, 'ETB 9,999.50'],
  [10_000, 'ETB 10K'],
  ['12500', 'ETB 12.5K'],
  [-15_000, 'ETB -15K'],
  [999_999, 'ETB 1,000K'],
  [2_500_000, 'ETB 2.5M'],
  [3_000_000_000, 'ETB 3B'],
  ['', '—'],
])('shortens %s birr to %s', (amount, text) => expect(formatBirrCompact(amount)).toBe(text));

// 0.125 is stored exactly and rounds up, while 1.005 is stored slightly below the half and rounds
// down. The sign is taken before rounding, so -0.004 keeps its minus.
it.each([
  [1234.5, 'ETB 1,234.50'],
  [-1234.5, '−ETB 1,234.50'],
  ['250', 'ETB 250.00'],
  [1234567.891, 'ETB 1,234,567.89'],
  ['12.5 birr', 'ETB 12.50'],
  ['abc', 'ETB abc'],
  [0.125, 'ETB 0.13'],
  [1.005, 'ETB 1.00'],
  ['-0.004', '−ETB 0.00'],
])('writes %s as %s', (amount, text) => expect(money(amount)).toBe(text));

it('names another currency', () => {
  expect(money(10, 'USD')).toBe('USD 10.00');
  expect(formatMoney(1500, 'USD')).toBe('USD 1,500.00');
});

it('adds amounts up to the santim', () => {
  // In santim this is 10 + 20 + 125050 + 80000 = 205080, divided by 100 only at the end.
  expect(sumOf(['0.10', '0.20', '1250.50', '800'])).toBe(2050.8);
});

it('knows a zero from a missing amount', () => {
  expect(['0.00', '0', '-0', 0].map(isZero)).toEqual([true, true, true, true]);
  // A missing amount becomes the text "null" or "undefined", which parses to NaN and so equals no
  // zero.
  expect(['', 'abc', undefined, null, '0.01'].map(isZero)).toEqual([false, false, false, false, false]);
});

it('says how an invoice stands', () => {
  // PENDING_REVIEW is not in the table of labels, so its words are made from the code itself.
  expect(['ISSUED', 'PENDING_REVIEW'].map(invoiceStatusLabel)).toEqual(['Unpaid', 'Pending review']);
});
