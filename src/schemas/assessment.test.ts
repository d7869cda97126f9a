/*
 * Pins how bodies about grading are read: scales, coursework shares, assessments, scores, appeals,
 * weighting schemes and exceptions for closed terms. Small builders such as band and scheme make
 * some of the inputs, so those cases show little but the numbers they are about. Many complaints
 * come from rules that compare several fields or entries, and the lists give them in the order
 * they are reported.
 */
import {
  assessmentPolicySchema,
  createAssessmentSchema,
  decideGradeAppealSchema,
  gradingScaleSchema,
  grantTermExceptionSchema,
  saveAssessmentSchemeSchema,
  saveScoresSchema,
  updateAssessmentSchema,
} from './assessment';
import { reads } from './testing';

const ID = '7d9f3c1a-52b4-4e0f-9a6d-0c8b1e2f3a4d';
const OTHER_ID = '1b2c3d4e-5f60-4a7b-8c9d-0e1f2a3b4c5d';

/**
 * isPassing is true even for the letter F, so the cases do not rest on what a letter means.
 */
const band = (letter: string, minScore: number, maxScore: number, points = 1) => ({
  letter,
  minScore,
  maxScore,
  points,
  isPassing: true,
});
const scale = (...bands: object[]) => ({ name: 'Scale', bands });
// Bands of 0 to 49 and 50 to 100 count as complete, while 49 to 51.5 is a gap. In the third case B
// runs from 60 to 50: it starts last and so counts as the highest band, which leaves the top at 50
// although A reaches 100, and its start lies inside A. In the last case a field is missing, so the
// rules over the bands do not run and the reversed B goes unmentioned.
reads('a grading scale', gradingScaleSchema, [
  [
    scale(band('A', 50, 100), band('F', 0, 49)),
    {
      ...scale(band('A', 50, 100), band('F', 0, 49)),
      isDefault: false,
      passMark: 50,
      gpaMethod: 'WEIGHTED',
      includeFailedInGpa: true,
      maxPoints: 4,
    },
  ],
  [
    scale(band('A', 51.5, 99, 5), band('F', 5, 49)),
    [
      "bands: A is worth more than the scale's maximum of 4.",
      'bands: The lowest band must start at 0, or a failing score has no grade.',
      'bands: The highest band must reach 100, or a perfect score has no grade.',
      'bands: Nothing covers the scores between 49 and 51.5.',
    ],
  ],
  [
    scale(band('A', 0, 100), band('B', 60, 50)),
    [
      'bands: B starts above where it ends.',
      'bands: The highest band must reach 100, or a perfect score has no grade.',
      'bands: A and B overlap — a score in the overlap has two grades.',
    ],
  ],
  [
    scale({ ...band('A', 5, 9), isPassing: undefined }, band('B', 60, 50)),
    ['bands.0.isPassing: Invalid input: expected boolean, received undefined'],
  ],
]);

const split = { academicYearId: ID, continuousPercent: 33.3333, examinationPercent: 66.6667 };
// 33.3333 and 66.6667 make 100, so a split into thirds can be entered. In the second case the
// shares make 83.3333, and a subject is named without its year group.
reads('a coursework share', assessmentPolicySchema, [
  [split, split],
  [
    { ...split, examinationPercent: 50, subjectId: ID },
    [
      'examinationPercent: Coursework and examinations must together account for 100% of the mark.',
      'gradeLevelId: Choose the year group too — the same subject is taught at several.',
    ],
  ],
]);

const dates = { assignedOn: '2026-09-02', dueOn: '2026-09-01' };
const quiz = { sectionId: ID, subjectId: ID, termId: ID, type: 'QUIZ', title: 'Fractions' };
// A maximum of 0 fails on its own field, and the dates are compared all the same.
reads('an assessment', createAssessmentSchema, [
  [quiz, { ...quiz, maxScore: 100, weight: 1 }],
  [
    { ...quiz, ...dates, maxScore: 0 },
    ['maxScore: Too small: expected number to be >0', 'dueOn: It cannot be due before it is set.'],
  ],
]);
// The dates refused above pass in a change; termId is dropped, and neither maxScore nor weight is
// filled in.
reads('a changed assessment', updateAssessmentSchema, [[{ ...dates, termId: ID }, dates]]);

const BOTH = 'A student marked absent or exempt cannot also hold a score.';
// A null score has to be sent as such; leaving the key out is an error. The second entry is marked
// absent and still holds 12, so the path of its complaint has index 1.
reads('scores', saveScoresSchema, [
  [
    { scores: [{ studentId: ID, score: null, isExempt: true }] },
    { scores: [{ studentId: ID, score: null, isExempt: true, isAbsent: false }], finalise: false },
  ],
  [
    {
      scores: [
        { studentId: ID, score: 5 },
        { studentId: ID, score: 12, isAbsent: true },
      ],
    },
    [`scores.1.score: ${BOTH}`],
  ],
  [{ scores: [{ studentId: ID }] }, ['scores.0.score: Invalid input: expected number, received undefined']],
]);

const correction = { scoreId: ID, toScore: 8 };
// Sending the same correction twice with a declined appeal breaks two rules at once, and both are
// reported beside the brief response.
reads('an answered appeal', decideGradeAppealSchema, [
  [
    { decision: 'DECLINED', response: 'Too short', corrections: [correction, correction] },
    [
      'response: Tell them what you found — a sentence is enough',
      'corrections: A declined query changes no marks',
      'corrections: Each mark once',
    ],
  ],
  [
    { decision: 'UPHELD', response: 'Two answers were missed.', corrections: [correction] },
    { decision: 'UPHELD', response: 'Two answers were missed.', corrections: [correction] },
  ],
]);

const scheme = (...weights: [string, number][]) => ({
  academicYearId: ID,
  gradeLevelId: OTHER_ID,
  components: weights.map(([type, weight]) => ({ type, weight })),
});
// Three QUIZ entries give two complaints, one for each repeat, and their sum of 99.99 is not
// rounded up to 100. In the last case -5, 12.345 and 92.655 do add up to 100, so the complaints
// concern the single weights alone.
reads('a weighting scheme', saveAssessmentSchemeSchema, [
  [
    scheme(['HOMEWORK', 33.33], ['TEST', 33.33], ['QUIZ', 33.34]),
    scheme(['HOMEWORK', 33.33], ['TEST', 33.33], ['QUIZ', 33.34]),
  ],
  [
    scheme(['QUIZ', 33.33], ['QUIZ', 33.33], ['QUIZ', 33.33]),
    [
      'components: QUIZ is listed twice.',
      'components: QUIZ is listed twice.',
      'components: These add up to 99.99%, and they have to add up to 100%.',
    ],
  ],
  [
    scheme(['QUIZ', -5], ['TEST', 12.345], ['PROJECT', 92.655]),
    [
      'components.0.weight: A category has to be worth something',
      'components.1.weight: At most two decimal places',
      'components.2.weight: At most two decimal places',
    ],
  ],
]);

const exception = { termId: ID, userId: ID, reason: 'Two marks were typed into the wrong class.' };
// The moment has to name its zone: the same text without the final Z is refused.
reads('an exception to a closed term', grantTermExceptionSchema, [
  [
    { ...exception, expiresAt: '2026-08-25T12:00:00.000Z' },
    { ...exception, expiresAt: '2026-08-25T12:00:00.000Z' },
  ],
  [{ ...exception, expiresAt: '2026-08-25T12:00:00' }, ['expiresAt: Invalid ISO datetime']],
]);
