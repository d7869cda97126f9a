/*
 * Checks which dates are offered for a new year and how they are split into terms, with fixed days
 * passed in so that the clock plays no part.
 */
import { expect, it } from 'vitest';
import { likelyYear, proposeTerms } from './newYear';

// 30 June and 1 July 2027 lie on either side of the switch for a first year: the start moves from
// 2026 to 2027, and the year from 2026 - 7 = 2019 to 2020.
it.each([
  ['the first', '2026-12-17', 2019, '2026-09-11', '2027-06-30'],
  ['the first', '2027-06-30', 2019, '2026-09-11', '2027-06-30'],
  ['the first', '2027-07-01', 2020, '2027-09-11', '2028-06-30'],
  ['another', '2027-08-20', 2020, '2027-09-11', '2028-06-30'],
  ['another', '2027-09-11', 2020, '2027-09-11', '2028-06-30'],
])('as %s year on %s one is offered whose dates belong to it', (which, today, year, startsOn, endsOn) => {
  expect(likelyYear(which === 'the first', today)).toEqual({ year, startsOn, endsOn });
});

// The span is 292 days, so a third is 97.33. A term's start and the end before it carry the same
// fraction, which leaves them exactly one day apart.
it.each([
  ['SEMESTER', ['2026-09-11 2027-02-03', '2027-02-04 2027-06-29']],
  ['TRIMESTER', ['2026-09-11 2026-12-16', '2026-12-17 2027-03-23', '2027-03-24 2027-06-29']],
  [
    'QUARTER',
    ['2026-09-11 2026-11-22', '2026-11-23 2027-02-03', '2027-02-04 2027-04-17', '2027-04-18 2027-06-29'],
  ],
] as const)('proposes a %s without a gap', (structure, days) => {
  const terms = proposeTerms(structure, '2026-09-11', '2027-06-30');
  expect(terms.map(({ startsOn, endsOn }) => `${startsOn} ${endsOn}`)).toEqual(days);
});

it('proposes nothing while the last day is not after the first', () => {
  expect(proposeTerms('SEMESTER', '2026-09-11', '2026-09-11')).toEqual([]);
});
