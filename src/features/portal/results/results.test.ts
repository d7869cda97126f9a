/*
 * Checks how yearsOf groups, sorts and marks school years, and which term newestTerm picks from
 * each.
 */
import { expect, test } from 'vitest';
import { newestTerm, yearsOf, type TermResult } from './results';

/**
 * Fills in only the fields that the functions under test read; the cast covers the rest.
 */
const term = (year: string, sequence: number, publishedAt: string | null) =>
  ({
    id: `${year}-${sequence}`,
    academicYearId: year,
    term: { id: `${sequence}`, name: `Term ${sequence}`, year: `${year} E.C.`, sequence },
    publishedAt,
  }) as TermResult;
const standing = (academicYearId: string, gpa: string | null) => ({
  academicYearId,
  label: academicYearId,
  isComplete: true,
  averagePercent: '71.50',
  gpa,
});

test('the year with the latest results comes first, its terms in order, open on what came out last', () => {
  // The first term of 2018 is published after the second, so the order of terms and the newest
  // term differ. 2019 is not ready because its standing has no GPA.
  const years = yearsOf({
    items: [
      term('2018', 2, '2026-01-30T13:00:00Z'),
      term('2018', 1, '2026-02-10T13:00:00Z'),
      term('2019', 1, '2026-11-13T13:00:00Z'),
      term('2019', 2, null),
    ],
    years: [standing('2018', '3.10'), standing('2019', null)],
  });
  expect(years.map(({ label, isReady }) => [label, isReady])).toEqual([
    ['2019 E.C.', false],
    ['2018 E.C.', true],
  ]);
  expect(years[1].terms.map(({ id }) => id)).toEqual(['2018-1', '2018-2']);
  expect(years.map(({ terms }) => newestTerm(terms)?.id)).toEqual(['2019-1', '2018-1']);
});
