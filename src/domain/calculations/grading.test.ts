/*
 * Checks grading from a single score up to a ranking: rounding, choice of band, faults in a scale,
 * a subject's percentage, grade point averages, promotion and ranks. Most cases share the national
 * scale and change one setting at a time through a spread. Several rows sit exactly on a limit or
 * just beside it, so they show which side a boundary belongs to.
 */
import { describe, expect, it } from 'vitest';
import { ETHIOPIAN_GRADE_BANDS } from '../academic';
import {
  bandForScore,
  bucketPercentage,
  calculateGpa,
  cumulativeGpa,
  evaluatePromotion,
  type GradeBand,
  GradingError,
  type GradingScale,
  letterForScore,
  rankByScore,
  round2,
  type ScoredAssessment,
  subjectPercentage,
  validateGradingScale,
  validateWeighting,
} from './grading';

const scale: GradingScale = {
  name: 'National',
  bands: ETHIOPIAN_GRADE_BANDS,
  passMark: 50,
  gpaMethod: 'WEIGHTED',
  includeFailedInGpa: true,
};
/**
 * `more` is spread last, so it can replace the default points and pass flag.
 */
const band = (letter: string, minScore: number, maxScore: number, more?: Partial<GradeBand>): GradeBand => ({
  letter,
  minScore,
  maxScore,
  points: 1,
  isPassing: true,
  ...more,
});

// Halves go upwards, also below zero, so -0.125 becomes -0.12. At 10.075 the epsilon is smaller
// than half the step between neighbouring numbers, so adding it changes nothing and the result is
// 10.07.
it.each([
  [1.005, 1.01],
  [2.675, 2.68],
  [-2.675, -2.67],
  [0.125, 0.13],
  [-0.125, -0.12],
  [89.995, 90],
  [10.075, 10.07],
])('%d rounds to %d', (value, rounded) => {
  expect(round2(value)).toBe(rounded);
});

// The score is not rounded before the band is chosen, so 89.995 stays below the A. Scores outside
// the range are graded as 0 or 100.
it.each([
  [89.995, 'A-'],
  [84.999, 'B+'],
  [50, 'D'],
  [49.995, 'F'],
  [-5, 'F'],
  [150, 'A'],
])('a score of %d earns %s', (score, letter) => {
  expect(letterForScore(score, scale)).toBe(letter);
});

// The score 50 lies far above the maximum of `first`, which still wins: only the starts are
// compared, and of equal starts the earlier band is kept.
it('takes the first of two bands that start alike', () => {
  const bands = [band('low', 0, 9), band('first', 10, 20), band('second', 10, 100)];
  expect(bandForScore(50, { ...scale, bands }).letter).toBe('first');
});

// NaN is reported although the scale is empty as well, because the score is checked first. The
// last message names 0, the score after clamping, and not -5.
it.each([
  [NaN, [], 'Score must be a finite number, received NaN'],
  [5, [], 'Grading scale "National" defines no bands'],
  [-5, [band('A', 10, 100)], 'Score 0 falls below every band of grading scale "National"'],
])('cannot grade %d on %j', (score, bands, message) => {
  expect(() => bandForScore(score, { ...scale, bands })).toThrow(new GradingError(message));
});

// Bands may come in any order, and the messages follow the order of the checks: first each band,
// then neighbouring pairs, then the two ends, then the pass. The single band X from 5 to 3 runs
// into five of them at once.
it.each<[GradeBand[], string[]]>([
  [[...ETHIOPIAN_GRADE_BANDS], []],
  [[], ['A grading scale must define at least one band.']],
  [[band('B', 45, 100), band('C', 0, 40)], ['Scores between 40 and 45 fall into no band.']],
  [[band('B', 50, 100), band('C', 0, 50)], ['Bands "C" and "B" overlap.']],
  [
    [band('X', 5, 3, { points: -1, isPassing: false })],
    [
      'Band "X" has a minimum above its maximum.',
      'Band "X" has negative grade points.',
      'The scale does not cover a score of 0.',
      'The scale does not cover a score of 100.',
      'No band on the scale is a pass.',
    ],
  ],
  [[band('X', 0, 101)], ['Band "X" falls outside 0–100.']],
])('scale %#: %j', (bands, problems) => {
  expect(validateGradingScale({ ...scale, bands })).toEqual(problems);
});

const work = (type: ScoredAssessment['type'], score: number, maxScore: number, weight = 1) => ({
  type,
  score,
  maxScore,
  weight,
});

// The pieces are worth 80 % and 90 %. Weights 1 and 3 give 80 × 0.25 + 90 × 0.75 = 87.5; without
// weights the plain mean is 85.
it.each([
  [[1, 1], 85],
  [[1, 3], 87.5],
  [[0, 0], 85],
])('8 of 10 and 45 of 50 with weights %j make %d %%', ([first, second], percent) => {
  expect(bucketPercentage([work('QUIZ', 8, 10, first), work('TEST', 45, 50, second)])).toBe(percent);
});

describe('a subject', () => {
  const policy = { continuousPercent: 40, examinationPercent: 60 };
  const quiz = work('QUIZ', 17, 20);
  const exam = work('FINAL_EXAM', 70, 100);
  // With both kinds, 85 × 0.4 + 70 × 0.6 = 76. In the last row the test out of 0 has no weight, so
  // 7 of 9 alone decides.
  it.each([
    [[quiz, exam], 76],
    [[quiz], 85],
    [[exam], 70],
    [[], 0],
    [[work('QUIZ', 7, 9), work('TEST', 5, 0, 0)], 77.78],
  ])('%j comes to %d %%', (assessments, percent) => {
    expect(subjectPercentage(assessments, policy)).toBe(percent);
  });

  it('needs shares that make up the whole', () => {
    expect(validateWeighting({ continuousPercent: 40, examinationPercent: 60.0009 })).toBe(true);
    expect(validateWeighting({ continuousPercent: 40, examinationPercent: 60.001 })).toBe(false);
    // The shares are checked before the work is looked at, so even an empty list throws.
    expect(() => subjectPercentage([], { continuousPercent: 40, examinationPercent: 59.99 })).toThrow(
      new GradingError('Assessment weights must total 100, received 40 + 59.99'),
    );
  });
});

describe('the grade point average', () => {
  const subjects = [
    { percentage: 92, creditHours: 3, isCore: true },
    { percentage: 67, creditHours: 2, isCore: false },
    { percentage: 45, creditHours: 1, isCore: true },
  ];
  // The figures fit 4, 2.3 and 0 points. By credits that is (3 × 4 + 2 × 2.3 + 0) / 6 = 2.77, and
  // 16.6 / 5 = 3.32 once the failed subject is left out.
  it.each([
    ['WEIGHTED', true, 2.77],
    ['WEIGHTED', false, 3.32],
    ['UNWEIGHTED', true, 2.1],
    ['UNWEIGHTED', false, 3.15],
  ] as const)('%s, failed subjects counted: %s', (gpaMethod, includeFailedInGpa, gpa) => {
    // The other six figures are the same in each row: the method and the flag affect only `gpa`.
    expect(calculateGpa(subjects, { ...scale, gpaMethod, includeFailedInGpa })).toEqual({
      gpa,
      totalCredits: 6,
      earnedCredits: 5,
      averagePercentage: 68,
      subjectsPassed: 2,
      subjectsFailed: 1,
      coreSubjectsFailed: 1,
    });
  });

  it('is nothing without subjects or terms', () => {
    expect(Object.values(calculateGpa([], scale))).toEqual([0, 0, 0, 0, 0, 0, 0]);
    expect(cumulativeGpa([])).toBe(0);
  });

  it('counts terms by their credits', () => {
    // (3.5 × 15 + 2.8 × 18) / 33 = 3.118, where a plain mean would give 3.15.
    expect(
      cumulativeGpa([
        { gpa: 3.5, credits: 15 },
        { gpa: 2.8, credits: 18 },
      ]),
    ).toBe(3.12);
  });
});

describe('promotion', () => {
  const criteria = {
    minimumAveragePercent: 50,
    maximumFailedSubjects: 1,
    maximumFailedCoreSubjects: 0,
    minimumAttendancePercent: 80,
    requireNoOutstandingFees: true,
    requireNoActiveDiscipline: false,
  };
  // One number sets three things: failed subjects, failed core subjects and the attendance lost
  // below 80. Discipline is always active here, but the criteria do not ask about it.
  const standing = (averagePercentage: number, subjectsFailed: number, hasOutstandingFees: boolean) => ({
    gpaResult: {
      ...calculateGpa([], scale),
      averagePercentage,
      subjectsFailed,
      coreSubjectsFailed: subjectsFailed,
    },
    attendancePercent: 80 - subjectsFailed,
    hasOutstandingFees,
    hasActiveDiscipline: true,
  });
  const fees = 'There is an outstanding fee balance.';
  // Meeting a limit exactly is enough. A fee alone makes a conditional candidate; with a low
  // average beside it, the pupil is no longer one.
  it.each([
    [standing(50, 0, false), true, false, []],
    [standing(50, 0, true), false, true, [fees]],
    [standing(47.5, 0, true), false, false, ['Average 47.5% is below the required 50%.', fees]],
    [
      standing(50, 2, false),
      false,
      false,
      [
        'Failed 2 subjects; the limit is 1.',
        'Failed 2 core subjects; the limit is 0.',
        'Attendance 78% is below the required 80%.',
      ],
    ],
  ])('%#', (pupil, eligible, conditionalCandidate, failedCriteria) => {
    expect(evaluatePromotion(pupil, criteria)).toEqual({ eligible, conditionalCandidate, failedCriteria });
  });
});

// The columns are the scores as given, then sorted, their ranks and whether each is tied.
it.each([
  [
    [85, 70, 90, 85],
    [90, 85, 85, 70],
    [1, 2, 2, 4],
    [false, true, true, false],
  ],
  [
    [70, 70, 70],
    [70, 70, 70],
    [1, 1, 1],
    [true, true, true],
  ],
  [[], [], [], []],
])('ranks %j', (scores, entries, ranks, ties) => {
  const ranked = rankByScore(scores, score => score);
  expect(ranked.map(({ entry }) => entry)).toEqual(entries);
  expect(ranked.map(({ rank }) => rank)).toEqual(ranks);
  expect(ranked.map(({ isTied }) => isTied)).toEqual(ties);
});
