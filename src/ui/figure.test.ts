/*
 * Tries the readers of typed figures on commas, spaces and points.
 */
import { expect, it } from 'vitest';
import { amountIn, isAmount, readCount, readFigure } from './figure';

it.each([
  ['350', '350'],
  ['350.5', '350.5'],
  ['12,50', '12.50'],
  ['12,', '12'],
  ['1,250', '1250'],
  ['1,250.50', '1250.50'],
  ['1 250,50', '1250.50'],
  ['12,345,678', '12345678'],
])('reads the amount %j as %s', (typed, sent) => {
  expect(amountIn(typed)).toBe(sent);
  // An accepted amount must also give the same number through `readFigure`.
  expect(isAmount(typed)).toBe(true);
  expect(readFigure(typed)).toBe(Number(sent));
});

// "1.250" has three decimals, and "0,125" has no thousands, since those cannot begin with 0.
it.each(['', '1,250.505', '1.250', '0,125', '12,5000', '1,2,50', '350 birr', '-5'])(
  'takes %j for no amount',
  typed => expect(isAmount(typed)).toBe(false),
);

// "12,5" becomes 12.5, which is no whole number.
it.each([
  ['', 0],
  [' 07 ', 7],
  ['48,000', 48_000],
  ['12 500', 12_500],
  ['12,5', NaN],
  ['12.', NaN],
  ['1e3', NaN],
  ['-3', NaN],
  ['3O', NaN],
])('counts %j as %d', (typed, count) => expect(readCount(typed)).toBe(count));
