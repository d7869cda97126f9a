/*
 * Checks by a round trip that `parseWhen` reads a typed moment and `writeWhen` gives it back in
 * its regular form.
 */
import { expect, it } from 'vitest';
import { parseWhen, writeWhen } from './when';

// 31 April rolls over to 1 May, and 24:00 to midnight of the next day. A one-digit day, another
// order or a missing time is refused.
it.each([
  ['2026-12-05 09:00', '2026-12-05 09:00'],
  [' 2026-12-05T9:05 ', '2026-12-05 09:05'],
  ['2026-04-31 09:00', '2026-05-01 09:00'],
  ['2026-12-31 24:00', '2027-01-01 00:00'],
  ['2026-12-5 09:00', undefined],
  ['05/12/2026 09:00', undefined],
  ['2026-12-05', undefined],
])('%s', (typed, read) => {
  const when = parseWhen(typed);
  expect(when && writeWhen(when)).toBe(read);
});
