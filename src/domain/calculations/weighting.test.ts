/*
 * Checks how marks are weighted by a scheme and which schemes are turned down. `applyScheme` runs
 * `schemeProblems` first and throws on any finding, so its other cases use a scheme that adds up
 * to 100. The table of problems fixes their wording and their order as well.
 */
import { expect, it } from 'vitest';
import type { ScoredAssessment } from './grading';
import { applyScheme, type SchemeComponent, schemeProblems, WeightingError } from './weighting';

const components: SchemeComponent[] = [
  { type: 'HOMEWORK', weight: 20 },
  { type: 'TEST', weight: 30 },
  { type: 'FINAL_EXAM', weight: 50 },
];
const work = (type: ScoredAssessment['type'], score: number, maxScore: number) => ({
  type,
  score,
  maxScore,
  weight: 1,
});

it('shares the weight of unmarked work out over the marked', () => {
  // TEST has no marks, so the active weight is 20 + 50 = 70. Homework then counts 20/70 and the
  // exam 50/70: 85 * 0.2857 + 60 * 0.7143 = 67.14. PROJECT has no place in the scheme and only
  // gets listed.
  const marked = [
    work('PROJECT', 18, 20),
    work('HOMEWORK', 8, 10),
    work('FINAL_EXAM', 60, 100),
    work('HOMEWORK', 9, 10),
  ];
  expect(applyScheme(marked, { components })).toEqual({
    finalPercent: 67.14,
    components: [
      { type: 'HOMEWORK', weight: 20, appliedWeight: 28.57, percent: 85, count: 2, scored: 17, outOf: 20 },
      { type: 'TEST', weight: 30, appliedWeight: 0, percent: null, count: 0, scored: 0, outOf: 0 },
      { type: 'FINAL_EXAM', weight: 50, appliedWeight: 71.43, percent: 60, count: 1, scored: 60, outOf: 100 },
    ],
    redistributed: true,
    unweighted: ['PROJECT'],
  });
});

// With no active kinds the weights add up to 0, yet nothing is divided by it, so the mark is 0 and
// not NaN.
it('gives nothing while nothing is marked', () => {
  expect(applyScheme([], { components })).toMatchObject({
    finalPercent: 0,
    redistributed: false,
    unweighted: [],
  });
});

const nothing = 'QUIZ must be worth more than nothing.';
// The sum is checked apart from the single weights: 120 and -20 make 100, so only the weights are
// reported. NaN makes the sum NaN, which fails no comparison, so it gets one message. 99.99 misses
// by more than the tolerance of 0.005, while 99.9999 passes.
it.each<[[SchemeComponent['type'], number][], string[]]>([
  [
    [
      ['HOMEWORK', 50],
      ['HOMEWORK', 50],
    ],
    ['HOMEWORK appears twice.'],
  ],
  [
    [
      ['QUIZ', NaN],
      ['TEST', 100],
    ],
    [nothing],
  ],
  [
    [
      ['TEST', 120],
      ['QUIZ', -20],
    ],
    ['TEST cannot be worth more than the whole mark.', nothing],
  ],
  [
    [
      ['QUIZ', 33.33],
      ['TEST', 33.33],
      ['HOMEWORK', 33.33],
    ],
    ['These add up to 99.99%, and they have to add up to 100%.'],
  ],
  [
    [
      ['QUIZ', 33.3333],
      ['TEST', 33.3333],
      ['HOMEWORK', 33.3333],
    ],
    [],
  ],
])('%j: %j', (scheme, problems) => {
  expect(schemeProblems(scheme.map(([type, weight]) => ({ type, weight })))).toEqual(problems);
});

it('refuses a scheme that cannot be used', () => {
  expect(() => applyScheme([], { components: [] })).toThrow(
    new WeightingError('This weighting cannot be used: Choose at least one kind of work.'),
  );
});
