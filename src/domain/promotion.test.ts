/*
 * Pins down how a pupil's year is judged and how a stored policy is read. A single valid pupil
 * serves as the base, and each case changes only the figures it is about, so the expected wording
 * can be traced to one cause. The first group runs one pupil through `evaluateCandidate`, the
 * second runs three pupils through `planPromotion` with overrides, and the last feeds raw settings
 * to `readPromotionPolicy`. Reasons are compared word for word and in order, so a change to a
 * message or to the sequence of checks fails here.
 */
import { describe, expect, it } from 'vitest';
import {
  DEFAULT_PROMOTION_POLICY,
  evaluateCandidate,
  planPromotion,
  type PromotionCandidate,
  type PromotionPolicy,
  readPromotionPolicy,
} from './promotion';

/**
 * Passes the default policy with an average of 62.345, yet has 3 failed subjects, a mark of 40 and
 * 70% attendance, so that a stricter policy has something to catch. The fields in `year` are
 * spread last and replace these.
 */
const pupil = (year: Partial<PromotionCandidate> = {}): PromotionCandidate => ({
  enrollmentId: 'e1',
  studentId: 's1',
  studentName: 'Hana Bekele',
  studentNumber: 'ST-1',
  sectionName: '9A',
  averagePercent: 62.345,
  resultsPublished: true,
  lowestSubjectPercent: 40,
  subjectsFailed: 3,
  coreSubjectsFailed: 1,
  subjectsPassed: 6,
  attendanceSessions: 100,
  attendancePercent: 70,
  ...year,
});

/**
 * Written out again rather than imported, so that a changed wording in the domain code is noticed.
 */
const noResult = 'No result has been computed for this year, so there is nothing to decide on.';
const unpublished =
  'The results this would rest on have not been published, and the policy requires published results.';
/**
 * 62.345 times 100 rounds to 6235, which is written as 62.35.
 */
const meets = 'Meets the policy: average 62.35%.';

// Limits are inclusive: 3 failures under a maximum of 3, 6 passes under a minimum of 6 and 70%
// under a floor of 70 all pass. The average 49.995 fails although it is written as 50%, because
// the unrounded figure is compared. With no attendance sessions, the 0% says nothing and is not
// held against the pupil.
describe('the policy decides', () => {
  it.each<[Partial<PromotionCandidate>, Partial<PromotionPolicy>, string, string[]]>([
    [{}, {}, 'PROMOTED', [meets]],
    [{ averagePercent: 50 }, {}, 'PROMOTED', ['Meets the policy: average 50%.']],
    [{ averagePercent: 49.995 }, {}, 'RETAINED', ['Average 50% is below the 50% the policy requires.']],
    [{ averagePercent: null, resultsPublished: false }, {}, 'undecidable', [noResult]],
    [{ resultsPublished: false }, {}, 'undecidable', [unpublished]],
    [{ resultsPublished: false }, { requirePublishedResults: false }, 'PROMOTED', [meets]],
    [
      {},
      {
        minimumAveragePercent: 62.5,
        minimumSubjectPercent: 45,
        maximumFailedSubjects: 2,
        maximumCoreFailedSubjects: 0,
        minimumSubjectsPassed: 7,
        minimumAttendancePercent: 80,
      },
      'RETAINED',
      [
        'Average 62.35% is below the 62.5% the policy requires.',
        'Lowest subject mark 40% is below the 45% floor for any single subject.',
        'Failed 3 subjects; the policy allows at most 2.',
        'Failed 1 core subjects; the policy allows at most 0.',
        'Passed 6 subjects; the policy requires at least 7.',
        'Attendance 70% is below the 80% the policy requires.',
      ],
    ],
    [
      {},
      { maximumFailedSubjects: 3, minimumSubjectsPassed: 6, minimumAttendancePercent: 70 },
      'PROMOTED',
      [meets],
    ],
    [
      { attendanceSessions: 0, attendancePercent: 0, lowestSubjectPercent: null },
      { minimumAttendancePercent: 80, minimumSubjectPercent: 50 },
      'PROMOTED',
      [meets],
    ],
  ])('%j under %j: %s', (year, policy, outcome, reasons) => {
    // Each row names only the settings it changes; the defaults supply the others. `true` means
    // there is a year above, so a pass reads as PROMOTED here.
    const verdict = evaluateCandidate(pupil(year), { ...DEFAULT_PROMOTION_POLICY, ...policy }, true);
    // An undecidable verdict also carries the outcome RETAINED, so the flag has to be looked at
    // first to tell the two apart.
    expect(verdict.undecidable ? 'undecidable' : verdict.outcome).toBe(outcome);
    expect(verdict.reasons).toEqual(reasons);
  });
});

describe('a year group', () => {
  // One pupil for each way the policy can go: 62.345 passes, 40 falls below 50, and a null average
  // cannot be decided. The assertions below address them by this position.
  const year = [
    pupil({ enrollmentId: 'good' }),
    pupil({ enrollmentId: 'weak', averagePercent: 40 }),
    pupil({ enrollmentId: 'unknown', averagePercent: null }),
  ];
  const override = (enrollmentId: string, outcome: 'PROMOTED' | 'RETAINED') => ({
    enrollmentId,
    outcome,
    reason: 'Was ill.',
  });

  it('follows the school where it overrules the policy', () => {
    // The second entry for `unknown` replaces the first, the one for `weak` agrees with the
    // policy, and `elsewhere` matches no pupil of the group. Only one of the four therefore
    // changes a verdict.
    const overrides = [
      override('unknown', 'RETAINED'),
      override('unknown', 'PROMOTED'),
      override('weak', 'RETAINED'),
      override('elsewhere', 'RETAINED'),
    ];
    const { verdicts, ...counts } = planPromotion(year, DEFAULT_PROMOTION_POLICY, true, overrides);
    // `good` and the overruled `unknown` make 2 promoted, and `weak` stays as the 1 retained.
    // Nobody is left undecidable, because the override settled that pupil.
    expect(counts).toEqual({ promoted: 2, retained: 1, graduated: 0, undecidable: 0, overridden: 1 });
    expect(verdicts[2]).toMatchObject({
      outcome: 'PROMOTED',
      undecidable: false,
      overriddenTo: 'PROMOTED',
      overrideReason: 'Was ill.',
      reasons: ['Overruled by the school: Was ill.', `The policy said: ${noResult}`],
    });
    // An override that agrees with the policy returns the policy's verdict untouched, so the key
    // is absent and not merely undefined.
    expect(verdicts[1]).not.toHaveProperty('overriddenTo');
  });

  // Without a year above, an override to PROMOTED becomes GRADUATED. `good` and `weak` make 2
  // graduates, while `unknown` counts as undecidable and not as retained.
  it('graduates from the top year', () => {
    const { verdicts, ...counts } = planPromotion(year, DEFAULT_PROMOTION_POLICY, false, [
      override('weak', 'PROMOTED'),
    ]);
    expect(counts).toEqual({ promoted: 0, retained: 0, graduated: 2, undecidable: 1, overridden: 1 });
    expect(verdicts[0].reasons).toEqual([
      'Meets the policy and there is no year above this one, so this is a graduation. Average 62.35%.',
    ]);
    expect(verdicts[1].overriddenTo).toBe('GRADUATED');
  });
});

// Refused values fall back without an error: 100.5, -1, 'abc' and the list [60] leave the average
// at 50. Counts have no upper bound, so 131 stands, and 2.7 is cut to 2. The text 'false' does not
// switch off the published results rule; only the boolean does.
describe('a stored policy', () => {
  it.each<[Record<string, unknown> | null, Partial<PromotionPolicy>]>([
    [null, {}],
    [{ minimumAveragePercent: '55' }, { minimumAveragePercent: 55 }],
    [{ minimumAveragePercent: 100.5 }, {}],
    [{ minimumAveragePercent: -1 }, {}],
    [{ minimumAveragePercent: 'abc' }, {}],
    [{ minimumAveragePercent: [60] }, {}],
    [{ minimumAveragePercent: '  ' }, { minimumAveragePercent: 0 }],
    [{ minimumSubjectPercent: 33.5 }, { minimumSubjectPercent: 33.5 }],
    [{ maximumFailedSubjects: 2.7 }, { maximumFailedSubjects: 2 }],
    [{ maximumFailedSubjects: 131, minimumSubjectsPassed: '' }, { maximumFailedSubjects: 131 }],
    [{ maximumCoreFailedSubjects: -1 }, {}],
    [{ requirePublishedResults: 'false' }, {}],
    [{ requirePublishedResults: false }, { requirePublishedResults: false }],
  ])('%j', (stored, settings) => {
    // The fallback average of 50 equals the default minimum, which is why an unusable average can
    // be compared with the plain defaults.
    expect(readPromotionPolicy(stored, 50)).toEqual({ ...DEFAULT_PROMOTION_POLICY, ...settings });
  });
});
