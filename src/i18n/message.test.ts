/*
 * Checks how messages are filled, nested branches and odd input included, and that plural
 * categories come out the same with and without the platform's own rules.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { format, pluralOf } from './message';

const chapters = '{count, plural, one {# chapter} other {# chapters}}';
const tutoring = '{years, plural, =0 {New} one {# year} other {# years}}';

// A missing count is taken as 0 in a plural, yet a plain {a} without a value stays as written. In
// the nested row "#" becomes 3 before the inner select is read, so it also counts there, while the
// {n} inside the name is left alone.
test.each([
  [chapters, { count: 1 }, '1 chapter'],
  [chapters, { count: 0 }, '0 chapters'],
  [chapters, { count: '2' }, '2 chapters'],
  [chapters, {}, '0 chapters'],
  [tutoring, { years: 0 }, 'New'],
  [tutoring, { years: 1 }, '1 year'],
  [tutoring, { years: 2.5 }, '2.5 years'],
  ['{a} of {b} {b, plural, one {copy} other {copies}}', { a: 0, b: 1 }, '0 of 1 copy'],
  ['{a} of {b} {b, plural, one {copy} other {copies}}', {}, '{a} of {b} copies'],
  [
    '{n, plural, other {#, {kind, select, x {# {name}} other {?}}}}',
    { n: 3, kind: 'x', name: '$& {n}' },
    '3, 3 $& {n}',
  ],
  ['{kind, select, x {X} other {O, {kind}}}', {}, 'O, {kind}'],
  ['{n, plural, one {} other {many}}!', { n: 1 }, '!'],
  ['{n, plural, =5 {five}}!', { n: 1 }, '!'],
  ['It’s { who } } at {time, short}', { who: null, time: '8:05' }, 'It’s {who} } at 8:05'],
  ['{constructor} {}', {}, '{constructor} {}'],
  ['Hello {name', { name: 'Hana', nam: 'cut' }, 'Hello cut'],
])('%s with %o', (message, values, expected) => {
  expect(format(message, values)).toBe(expected);
});

// The module keeps the rules it has built for each locale. Without a reset the second run would
// reuse those of the first, and the stubbed Intl would go unnoticed.
afterEach(() => {
  vi.unstubAllGlobals();
  vi.resetModules();
});

test.each([
  ['the platform’s plural rules', Intl],
  ['an engine without plural rules', { ...Intl, PluralRules: undefined }],
])('%s', async (_, intl) => {
  vi.stubGlobal('Intl', intl);
  const fresh = await import('./message');
  const ones = (locale: string) => [0, 0.5, 1, 1.5, 2].filter(n => fresh.pluralOf(locale, n) === 'one');
  expect(ones('en')).toEqual([1]);
  expect(ones('om')).toEqual([1]);
  expect(ones('am')).toEqual([0, 0.5, 1]);
  expect(ones('am-ET')).toEqual([0, 0.5, 1]);
});

// Intl throws a RangeError for a malformed locale tag, which leads to the same fallback: 1 is
// "one" and 3 is "other".
test('a locale that the platform refuses still has plurals', () => {
  expect(pluralOf('not a locale', 1)).toBe('one');
  expect(pluralOf('not a locale', 3)).toBe('other');
});
