/*
 * Builds the request schemas for grading scales, assessments, scores, result approval, appeals and
 * weighting schemes. Each schema stands in `lazy`, so it is built at first use. The field helpers
 * bound single values; where several fields must agree, `withRules` adds a check that reports
 * under a chosen path. The update, submit and transition bodies derive from a plain record, so a
 * change to that record reaches them too.
 */
import { AssessmentType, ConductRating, GpaMethod } from '@/domain/academic';
import { changes, day, id, instantText, lazy, list, number, text, upTo, withRules, yesNo, z } from './fields';
import { uuidSchema } from './shared';

export const ASSESSMENT_TYPES = Object.values(AssessmentType);
export const assessmentTypeSchema = lazy(() => z.enum(AssessmentType));

/**
 * Only the form is tested, so 2026-02-30 passes. The value stays text, which the comparison of due
 * dates below relies on.
 */
const date = lazy(() => day('Use a date such as 2026-08-25'));

/** One letter grade of a scale. */
export const gradeBandSchema = lazy(() =>
  z.object({
    minScore: number(0, 100),
    maxScore: number(0, 100),
    letter: text(1, 4),
    points: number(0, 10),
    isPassing: yesNo,
    description: upTo(60).optional(),
  }),
);

/**
 * Band limits are inclusive at both ends, and the bands may be sent in any order. What is wrong
 * between them is reported on `bands` as a whole, not on one row.
 */
export const gradingScaleSchema = lazy(() =>
  withRules(
    z.object({
      name: text(2, 80),
      nameAmharic: upTo(80).optional(),
      isDefault: yesNo.default(false),
      passMark: number(0, 100).default(50),
      gpaMethod: z.enum(GpaMethod).default('WEIGHTED'),
      includeFailedInGpa: yesNo.default(true),
      maxPoints: number(1, 10).default(4),
      bands: list(gradeBandSchema, 2, 20),
    }),
    (scale, report) => {
      // Sorts a copy, because sorting in place would reorder the parsed scale. The first, last and
      // neighbour checks below need this ascending order.
      const bands = [...scale.bands].sort((a, b) => a.minScore - b.minScore);
      const wrong = (message: string) => report(message, 'bands');

      for (const { letter, minScore, maxScore, points } of bands) {
        if (minScore > maxScore) wrong(`${letter} starts above where it ends.`);
        if (points > scale.maxPoints)
          wrong(`${letter} is worth more than the scale's maximum of ${scale.maxPoints}.`);
      }
      // The rules also run when the list is shorter than its minimum, so an empty list is ruled
      // out before a band is read.
      if (bands.length && bands[0].minScore > 0)
        wrong('The lowest band must start at 0, or a failing score has no grade.');
      if (bands.length && bands[bands.length - 1].maxScore < 100)
        wrong('The highest band must reach 100, or a perfect score has no grade.');

      // `slice(1)` shifts positions by one, so `bands[position]` is the neighbour just below
      // `upper`. Bands 0–49 and 50–100 differ by 1 and pass; 0–50 and 50–100 overlap at 50; 0–49
      // and 52–100 differ by 3 and leave a gap.
      bands.slice(1).forEach((upper, position) => {
        const lower = bands[position];
        if (upper.minScore <= lower.maxScore)
          wrong(`${lower.letter} and ${upper.letter} overlap — a score in the overlap has two grades.`);
        else if (upper.minScore - lower.maxScore > 1)
          wrong(`Nothing covers the scores between ${lower.maxScore} and ${upper.minScore}.`);
      });
    },
  ),
);

/** How much of a mark is coursework, and how much examinations. */
export const assessmentPolicySchema = lazy(() =>
  withRules(
    z.object({
      academicYearId: id,
      gradeLevelId: id.optional(),
      subjectId: id.optional(),
      continuousPercent: number(0, 100),
      examinationPercent: number(0, 100),
      scaleId: id.optional(),
    }),
    (body, report) => {
      // The tolerance absorbs binary rounding of fractional percentages. 60 and 39.9 miss 100 by
      // 0.1 and are reported.
      if (Math.abs(body.continuousPercent + body.examinationPercent - 100) > 0.001)
        report(
          'Coursework and examinations must together account for 100% of the mark.',
          'examinationPercent',
        );
      // A year group without a subject passes, and so does neither; only a subject alone is
      // refused.
      if (body.subjectId && !body.gradeLevelId)
        report('Choose the year group too — the same subject is taught at several.', 'gradeLevelId');
    },
  ),
);

/**
 * Kept free of cross-field rules, because both the create and the update body derive from it.
 * `maxScore` must be above zero, while a `weight` of zero is accepted.
 */
const assessment = lazy(() =>
  z.object({
    sectionId: id,
    subjectId: id,
    termId: id,
    type: assessmentTypeSchema,
    title: text(2, 160),
    description: upTo(4000).optional(),
    maxScore: z.number().positive().max(1000).default(100),
    weight: number(0, 100).default(1),
    assignedOn: date.optional(),
    dueOn: date.optional(),
    conductedOn: date.optional(),
  }),
);
export const createAssessmentSchema = lazy(() =>
  withRules(assessment, ({ assignedOn, dueOn }, report) => {
    // Text in the form YYYY-MM-DD sorts like the calendar, so no conversion is needed. The same
    // day for both passes.
    if (assignedOn && dueOn && dueOn < assignedOn) report('It cannot be due before it is set.', 'dueOn');
  }),
);
/**
 * `changes` removes the defaults, so an update without `maxScore` does not reset it to 100. The
 * omitted identifiers are dropped silently when sent, not refused.
 */
export const updateAssessmentSchema = lazy(() =>
  changes(assessment).omit({ sectionId: true, subjectId: true, termId: true }),
);

/** One student's score; null means that there is none. */
export const scoreEntrySchema = lazy(() =>
  withRules(
    z.object({
      studentId: id,
      score: number(0, 1000).nullable(),
      isAbsent: yesNo.default(false),
      isExempt: yesNo.default(false),
      comment: upTo(300).optional(),
    }),
    (entry, report) => {
      // Compares with null because 0 is a real score: an absent student with 0 is refused, one
      // with null passes.
      if (entry.score !== null && (entry.isAbsent || entry.isExempt))
        report('A student marked absent or exempt cannot also hold a score.', 'score');
    },
  ),
);

export const saveScoresSchema = lazy(() =>
  z.object({ scores: list(scoreEntrySchema, 1, 200), finalise: yesNo.default(false) }),
);

/**
 * `toScore` is held to the fixed limit of 1000; this body does not carry the assessment's own
 * maximum.
 */
export const requestGradeCorrectionSchema = lazy(() =>
  z.object({ appealId: uuidSchema, scoreId: id, toScore: number(0, 1000), reason: text(10, 1000) }),
);

export const reviewGradeCorrectionSchema = lazy(() =>
  z.object({
    decision: z.enum(['APPROVED', 'REJECTED', 'INFO_REQUESTED']),
    note: upTo(1000).optional(),
  }),
);

/**
 * Stays a plain object because the two schemas below extend it. Without `subjectId` the body is
 * still valid.
 */
export const computeResultsSchema = lazy(() =>
  z.object({ sectionId: id, termId: id, subjectId: id.optional() }),
);
export const submitResultsSchema = lazy(() =>
  computeResultsSchema.extend({ completeOnly: yesNo.default(false) }),
);
export const transitionResultsSchema = lazy(() =>
  computeResultsSchema.extend({
    action: z.enum(['SUBMIT', 'APPROVE', 'PUBLISH', 'RETURN']),
    note: upTo(1000).optional(),
  }),
);

export const gradebookQuerySchema = lazy(() => z.object({ sectionId: id, subjectId: id, termId: id }));

export const resultsQuerySchema = lazy(() =>
  z.object({
    sectionId: id,
    termId: id,
    status: z.enum(['DRAFT', 'SUBMITTED', 'APPROVED', 'PUBLISHED']).optional(),
  }),
);

export const commentOnResultSchema = lazy(() =>
  z.object({
    classTeacherComment: upTo(2000).optional(),
    principalComment: upTo(2000).optional(),
    conduct: z.enum(ConductRating).optional(),
  }),
);

export const raiseGradeAppealSchema = lazy(() =>
  z.object({
    subjectResultId: uuidSchema,
    reason: text(10, 1000, 'Say what you think is wrong — a sentence is enough'),
  }),
);

/** One mark that an upheld appeal changes. */
export const appealCorrectionSchema = lazy(() => z.object({ scoreId: uuidSchema, toScore: number(0, 1000) }));

export const decideGradeAppealSchema = lazy(() =>
  withRules(
    z.object({
      decision: z.enum(['UPHELD', 'DECLINED']),
      response: text(10, 1000, 'Tell them what you found — a sentence is enough'),
      corrections: list(appealCorrectionSchema, 0, 40).default([]),
    }),
    ({ decision, corrections }, report) => {
      if (decision === 'DECLINED' && corrections.length)
        report('A declined query changes no marks', 'corrections');
      // A set keeps each `scoreId` once, so two corrections of one mark give a set of 1 against a
      // list of 2. Without this check one mark could be sent two different scores.
      if (new Set(corrections.map(correction => correction.scoreId)).size < corrections.length)
        report('Each mark once', 'corrections');
    },
  ),
);

/** The remarks that report cards print by themselves. */
export const remarkPolicySchema = lazy(() =>
  z.object({
    basis: z.enum(['AVERAGE', 'GPA']).default('AVERAGE'),
    bands: list(z.object({ from: number(0, 100), text: text(1, 200) }), 1, 12),
  }),
);

/** The share of one kind of assessment in the mark. */
export const schemeComponentSchema = lazy(() =>
  z.object({
    type: assessmentTypeSchema,
    weight: z
      .number()
      .positive('A category has to be worth something')
      .max(100)
      .refine(weight => /^-?\d+(\.\d{1,2})?$/.test(String(weight)), 'At most two decimal places'),
  }),
);

export const saveAssessmentSchemeSchema = lazy(() =>
  withRules(
    z.object({
      academicYearId: uuidSchema,
      gradeLevelId: uuidSchema,
      teacherId: uuidSchema.optional(),
      label: upTo(80).optional(),
      note: upTo(1000).optional(),
      components: list(schemeComponentSchema, 1, 10),
    }),
    ({ components }, report) => {
      const types = components.map(component => component.type);
      types.forEach((type, position) => {
        // `indexOf` finds the first occurrence, so each later repeat is reported and the first is
        // not. A type listed three times gives two messages.
        if (types.indexOf(type) < position) report(`${type} is listed twice.`, 'components');
      });
      const total = components.reduce((sum, component) => sum + component.weight, 0);
      // Weights have at most two decimals, so a real miss is at least 0.01, while binary rounding
      // stays far below 0.005. Three times 33.33 makes 99.99 and is reported; 33.33, 33.33 and
      // 33.34 pass.
      if (Math.abs(total - 100) > 0.005)
        report(
          `These add up to ${Math.round(total * 100) / 100}%, and they have to add up to 100%.`,
          'components',
        );
    },
  ),
);

/** Sends results back to their teacher. */
export const returnResultsSchema = lazy(() =>
  z.object({ resultIds: list(uuidSchema, 1, 200), note: text(3, 1000) }),
);

/** Lets one person go on working in a closed term until a moment. */
export const grantTermExceptionSchema = lazy(() =>
  z.object({
    termId: uuidSchema,
    userId: uuidSchema,
    sectionId: uuidSchema.optional(),
    subjectId: uuidSchema.optional(),
    reason: text(20, 1000, 'Say what needs correcting and why -- a sentence, not a word'),
    expiresAt: instantText,
  }),
);

export const reassignAssessmentSchema = lazy(() =>
  z.object({ teacherId: uuidSchema, reason: text(10, 500) }),
);
