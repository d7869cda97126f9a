import { expect, it } from 'vitest';
import { amountIn, isAmount } from './figure';

it.each([
  ['350', '350'],
  ['350.5', '350.5'],
  ['12,50', '12.50'],
  ['1,250', '1250'],
  ['1,250.50', '1250.50'],
  ['1 250,50', '1250.50'],
  ['12,345,678', '12345678'],
])('reads the amount %j as %s', (typed, sent) => {
  expect(amountIn(typed)).toBe(sent);
  expect(isAmount(typed)).toBe(true);
});

it.each(['', '1,250.505', '1.250', '12,5000', '1,2,50', '350 birr', '-5'])('takes %j for no amount', typed =>
  expect(isAmount(typed)).toBe(false),
);
