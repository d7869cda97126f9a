/*
 * Checks totals and advice on the same shares: '12,5' counts as 12, so with 87.5 it makes 99.5 and
 * the advice asks for 0.5 more.
 */
import { expect, it } from 'vitest';
import { adviceOn, totalOf } from './draft';

it.each([
  [['20', '30', '50'], 100, null],
  [['33.33', '33.33', '33.34'], 100, null],
  [['33.333', '33.333', '33.333'], 100, null],
  [['100', ''], 100, null],
  [['12,5', '87.5'], 99.5, 'These come to 99.5%. Add 0.5 to reach 100.'],
  [['50,5', '50'], 100, 'Write each share as a number, such as 12.5.'],
  [['70', '50'], 120, 'These come to 120%. Remove 20 to reach 100.'],
])('%j come to %d', (weights, total, advice) => {
  const lines = weights.map(weight => ({ type: 'QUIZ' as const, weight }));
  expect(totalOf(lines)).toBe(total);
  expect(adviceOn(lines)).toBe(advice);
});
