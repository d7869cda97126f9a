/*
 * Pins `describeVital` at the edges of its ratings and its rounding.
 */
import { expect, it } from 'vitest';
import { describeVital } from './vitals';

// 2500 and 2501 both read "2.5 s" but differ in rating, which shows that the raw figure is rated.
// `constructor`, a name every plain object inherits, must not pass for a known vital.
it.each([
  ['LCP', 2500, '2.5 s', 'Good'],
  ['LCP', 2501, '2.5 s', 'Needs work'],
  ['INP', 200.4, '200 ms', 'Needs work'],
  ['INP', 999.6, '1000 ms', 'Poor'],
  ['CLS', 0.25, '0.25', 'Needs work'],
  ['CLS', 0.26, '0.26', 'Poor'],
  ['TTFB', null, undefined, undefined],
  ['constructor', 12, '12 ms', undefined],
])('%s of %s reads %s and is rated %s', (name, p75, value, rating) => {
  const vital = describeVital({ name, p75, samples: 1 });
  expect([vital.value, vital.rating?.label]).toEqual([value, rating]);
});
