/*
 * Checks what is sent about courses, syllabuses, assignments, quizzes and lesson plans. The word
 * lists come first and feed the enum schemas, which the larger records then reuse. Several update
 * schemas are derived from their create schema with changes, so a new field added to the one
 * reaches the other. Conditions across fields sit in withRules, whose function sees the parsed
 * record, with texts trimmed and defaults filled in.
 */
import {
  changes,
  date,
  instantText,
  lazy,
  list,
  number,
  type Report,
  text,
  upTo,
  webAddress,
  whole,
  withRules,
  yesNo,
  z,
} from './fields';
import { uuidSchema } from './shared';

/**
 * as const keeps the literal words, so that z.enum can infer a union from the list instead of
 * plain string.
 */
export const RESOURCE_KINDS = ['FILE', 'LINK', 'VIDEO', 'TEXT'] as const;
export const ASSIGNMENT_KINDS = [
  'HOMEWORK',
  'PROJECT',
  'ESSAY',
  'PRACTICAL',
  'PRESENTATION',
  'OTHER',
] as const;
export const QUESTION_KINDS = ['MULTIPLE_CHOICE', 'MULTIPLE_ANSWER', 'TRUE_FALSE', 'SHORT_ANSWER'] as const;
export const CONTENT_STATUSES = ['DRAFT', 'PUBLISHED', 'CLOSED', 'ARCHIVED'] as const;

export const resourceKindSchema = lazy(() => z.enum(RESOURCE_KINDS));
export const assignmentKindSchema = lazy(() => z.enum(ASSIGNMENT_KINDS));
export const questionKindSchema = lazy(() => z.enum(QUESTION_KINDS));
export const contentStatusSchema = lazy(() => z.enum(CONTENT_STATUSES));
export const submissionKindSchema = lazy(() =>
  z.enum(['TEXT', 'FILE', 'TEXT_AND_FILE', 'TEXT_OR_FILE', 'LINK', 'ON_PAPER']),
);

/**
 * Keeps the limit of 2000 the same for every link here, while a caller may supply its own message.
 */
const address = (message?: string) => webAddress(2000, message);

/**
 * Only undefined counts as untouched; null is a change, because it empties a field. An empty
 * object is reported too, since every is true for no values. It works only on schemas without
 * defaults, as a filled default would look like a change.
 */
function changeSomething(body: object, report: Report) {
  if (Object.values(body).every(value => value === undefined)) report('Change at least one thing');
}

// Courses and the syllabus that they follow.

export const createCourseSchema = lazy(() =>
  z.object({
    sectionId: uuidSchema,
    subjectId: uuidSchema,
    academicYearId: uuidSchema,
    teacherId: uuidSchema,
    description: upTo(2000).optional(),
  }),
);
export const updateCourseSchema = lazy(() =>
  z.object({
    teacherId: uuidSchema.optional(),
    description: upTo(2000).optional(),
    isPublished: yesNo.optional(),
  }),
);

/**
 * Here null is accepted for the description, which updateCourseSchema refuses.
 */
export const updateCurriculumSchema = lazy(() =>
  z.object({ description: upTo(2000).nullish(), isPublished: yesNo.optional() }),
);
export const appointCurriculumOwnerSchema = lazy(() => z.object({ ownerUserId: uuidSchema.nullish() }));

/** A chapter of a syllabus. */
export const courseUnitSchema = lazy(() =>
  z.object({
    title: text(1, 200),
    description: upTo(2000).optional(),
    sequence: whole(0, 999).optional(),
    startsOn: date.optional(),
    endsOn: date.optional(),
    isPublished: yesNo.default(false),
  }),
);
/**
 * The listed fields are those that null may empty. sequence is removed, so a body of only {
 * sequence: 3 } is stripped to nothing and reported as no change.
 */
export const updateCourseUnitSchema = lazy(() =>
  withRules(
    changes(courseUnitSchema, ['description', 'startsOn', 'endsOn']).omit({ sequence: true }),
    changeSomething,
  ),
);
export const unitCoverageSchema = lazy(() => z.object({ covered: yesNo }));

/** Something to learn from: a file, a link or a text. */
export const learningResourceSchema = lazy(() =>
  withRules(
    z.object({
      unitId: uuidSchema.nullish(),
      title: text(1, 200),
      description: upTo(2000).optional(),
      kind: resourceKindSchema.default('FILE'),
      fileId: uuidSchema.nullish(),
      url: address().nullish(),
      body: upTo(20_000).nullish(),
      sequence: whole(0, 999).optional(),
      isPublished: yesNo.default(false),
    }),
    ({ fileId, url, body }, report) => {
      // Missing and null are not strings and drop out, while an empty string counts. A body of ''
      // with a null url gives 1 and passes; a fileId together with a url gives 2 and fails.
      if ([fileId, url, body].filter(given => typeof given === 'string').length !== 1)
        report('Give the resource a file, a link or some text — one of the three', 'kind');
    },
  ),
);
/**
 * Written out instead of derived, because it differs from creation: fileId, url and body refuse
 * null, and body must hold some text. kind is not read, so sending it alone counts as no change.
 */
export const updateLearningResourceSchema = lazy(() =>
  withRules(
    z.object({
      unitId: uuidSchema.nullish(),
      title: text(1, 200).optional(),
      description: upTo(2000).nullish(),
      fileId: uuidSchema.optional(),
      url: address().optional(),
      body: text(1, 20_000).optional(),
      isPublished: yesNo.optional(),
    }),
    changeSomething,
  ),
);

/**
 * unitId may be null but not left out, so a resource without a chapter has to say so outright.
 */
export const reorderCurriculumSchema = lazy(() =>
  z.object({
    units: list(uuidSchema, 0, 500),
    resources: list(z.object({ id: uuidSchema, unitId: uuidSchema.nullable() }), 0, 2000),
  }),
);

export const studentGroupSchema = lazy(() =>
  z.object({
    id: uuidSchema.optional(),
    name: text(1, 120),
    leaderStudentId: uuidSchema,
    studentIds: list(uuidSchema, 2, 20),
  }),
);

// Homework and other assignments.

export const createAssignmentSchema = lazy(() =>
  z.object({
    unitId: uuidSchema.nullish(),
    title: text(1, 200),
    instructions: upTo(20_000).optional(),
    attachmentFileIds: list(uuidSchema, 0, 10).default([]),
    kind: assignmentKindSchema.default('HOMEWORK'),
    isGroupWork: yesNo.default(false),
    maxScore: number(0.01, 9999).default(100),
    assessmentId: uuidSchema.nullish(),
    assignedOn: date,
    dueAt: instantText,
    allowsLate: yesNo.default(true),
    submissionKind: submissionKindSchema.default('TEXT_OR_FILE'),
    allowedFileTypes: list(
      z
        .string()
        .trim()
        .toLowerCase()
        .regex(/^[a-z0-9]{1,8}$/, 'Use a file extension such as pdf or jpg'),
      0,
      12,
    ).default([]),
    maxFiles: whole(1, 20).default(3),
    maxWords: whole(10, 50_000).nullish(),
  }),
);
/**
 * The defaults of creation must not reach an update, or a new title alone would set maxScore back
 * to 100 and allowsLate back to true.
 */
export const updateAssignmentSchema = lazy(() => changes(createAssignmentSchema));
export const assignmentStatusSchema = lazy(() => z.object({ status: contentStatusSchema }));

export const submitAssignmentSchema = lazy(() =>
  withRules(
    z.object({
      body: upTo(50_000).optional(),
      fileIds: list(uuidSchema, 0, 20).default([]),
      linkUrl: address('Give the whole address, starting with https://').optional(),
    }),
    ({ body, fileIds, linkUrl }, report) => {
      // One of the three is enough. A body of spaces has been trimmed to '' and counts as missing;
      // fileIds has a default, so its length can be read without a test. The assignment is not
      // visible here, so its submissionKind plays no part.
      if (!body && !fileIds.length && !linkUrl)
        report('Write something, attach a file or give a link before handing it in', 'body');
    },
  ),
);

/**
 * The ceiling matches the highest maxScore an assignment can have. The maxScore of the assignment
 * at hand is not known to this schema.
 */
export const gradeSubmissionSchema = lazy(() =>
  z.object({ score: number(0, 9999), feedback: upTo(5000).optional() }),
);

// Quizzes.

export const createQuizSchema = lazy(() =>
  z.object({
    title: text(1, 200),
    instructions: upTo(5000).optional(),
    timeLimitMinutes: whole(1, 600).nullish(),
    maxAttempts: whole(1, 10).default(1),
    passMarkPercent: number(0, 100).default(50),
    revealAnswers: z.enum(['NEVER', 'AFTER_ATTEMPT', 'AFTER_CLOSE']).default('AFTER_CLOSE'),
    shuffleQuestions: yesNo.default(true),
    opensAt: instantText.nullish(),
    closesAt: instantText.nullish(),
  }),
);
export const updateQuizSchema = lazy(() => changes(createQuizSchema));

/**
 * options and acceptedAnswers default to empty lists, so the rule below can count them without
 * testing for undefined.
 */
export const quizQuestionSchema = lazy(() =>
  withRules(
    z.object({
      kind: questionKindSchema.default('MULTIPLE_CHOICE'),
      prompt: text(1, 5000),
      imageFileId: uuidSchema.nullish(),
      explanation: upTo(2000).optional(),
      points: number(0.01, 999).default(1),
      sequence: whole(0, 999).default(0),
      acceptedAnswers: list(text(1, 200), 0, 20).default([]),
      options: list(
        z.object({
          label: text(1, 500),
          isCorrect: yesNo.default(false),
          sequence: whole(0, 99).default(0),
        }),
        0,
        10,
      ).default([]),
    }),
    ({ kind, acceptedAnswers, options }, report) => {
      // Short answers are judged by their accepted answers alone, the other kinds by their
      // options.
      if (kind === 'SHORT_ANSWER') {
        if (!acceptedAnswers.length)
          report('Give at least one accepted answer, or nobody can get it right', 'acceptedAnswers');
        // Without this return, a short answer with no options would also be told that it needs two
        // of them and a correct one.
        return;
      }
      // The three checks are independent and can report together: one wrong option fails both the
      // first and the second. Two correct options pass for MULTIPLE_ANSWER but fail for TRUE_FALSE
      // and MULTIPLE_CHOICE.
      const correct = options.filter(option => option.isCorrect).length;
      if (options.length < 2) report('A choice question needs at least two options', 'options');
      if (!correct) report('Mark which option is correct', 'options');
      if (correct > 1 && kind !== 'MULTIPLE_ANSWER')
        report('This kind of question has exactly one correct option', 'options');
    },
  ),
);

/**
 * One form for all kinds of question: chosen options for some, text for others. Neither is
 * demanded, so a question left blank can still be handed in.
 */
export const answerQuestionSchema = lazy(() =>
  z.object({
    questionId: uuidSchema,
    selectedOptionIds: list(uuidSchema, 0, 10).default([]),
    textAnswer: upTo(2000).optional(),
  }),
);
/**
 * An empty body is valid and means an attempt with no answers.
 */
export const submitAttemptSchema = lazy(() =>
  z.object({ answers: list(answerQuestionSchema, 0, 200).default([]) }),
);
/**
 * The upper limit equals the most points a question can carry; zero is allowed.
 */
export const markAnswerSchema = lazy(() => z.object({ isCorrect: yesNo, awardedPoints: number(0, 999) }));

// Lesson plans.

export const lessonPlanSchema = lazy(() =>
  z.object({
    title: text(1, 200),
    weekOf: date,
    objectives: upTo(5000).optional(),
    activities: upTo(5000).optional(),
    materials: upTo(2000).optional(),
    assessment: upTo(2000).optional(),
    homework: upTo(2000).optional(),
    notes: upTo(2000).optional(),
  }),
);
export const reviewLessonPlanSchema = lazy(() =>
  z.object({ status: z.enum(['APPROVED', 'RETURNED']), reviewNote: upTo(2000).optional() }),
);
