/*
 * Pins down grouping, rounding, plurals and the reading of numbers that may be missing.
 */
import { expect, it } from 'vitest';
import { asNumber, formatNumber, formatPercent, plural } from '@/ui/numbers';

it('groups, counts and rounds', () => {
  // At most three decimals are kept, and zeros at the end are cut: 100 becomes "100.000" and then
  // "100".
  expect(formatNumber(1234567.8916)).toBe('1,234,567.892');
  expect(formatNumber(100)).toBe('100');
  expect(formatNumber(null)).toBe('—');
  expect([formatPercent(0.1234), formatPercent(0.1234, 1)]).toEqual(['12%', '12.3%']);
  expect([plural(1, 'quiz', 'quizzes'), plural(0, 'quiz', 'quizzes'), plural(1500, 'mark')]).toEqual([
    '1 quiz',
    '0 quizzes',
    '1,500 marks',
  ]);
});

it('reads the server’s numbers', () => {
  // Empty text gives 0 because Number('') is 0.
  expect(['12.50', null, '', 3].map(asNumber)).toEqual([12.5, 0, 0, 3]);
  expect(asNumber('abc')).toBeNaN();
});
