/*
 * Pins the clock text for given milliseconds: part seconds round up, and negative time reads zero.
 */
import { expect, it } from 'vitest';
import { clockText } from './time';

it.each([
  [3_909_000, '1:05:09'],
  [5_400_000, '1:30:00'],
  [3_599_000, '59:59'],
  [299_500, '5:00'],
  [1, '0:01'],
  [-700, '0:00'],
])('%i ms read %s', (milliseconds, text) => {
  expect(clockText(milliseconds)).toBe(text);
});
