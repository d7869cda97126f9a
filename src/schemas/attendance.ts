/*
 * Builds the request schemas for taking attendance: opening and saving registers, correcting them,
 * and following up on absence. A register is opened by section and day, and its marks come in a
 * separate body that may also submit it. Schemas are built at first use, and only opening a
 * register has a rule across fields.
 */
import { AbsenteeismRisk, AttendanceStatus, InterventionType } from '@/domain/attendance';
import { day, id, lazy, list, numberFromText, text, time, upTo, whole, withRules, yesNo, z } from './fields';
import { uuidSchema } from './shared';

export const ATTENDANCE_STATUSES = Object.values(AttendanceStatus);
export const attendanceStatusSchema = lazy(() => z.enum(AttendanceStatus));

/**
 * Checks the form alone and leaves the day as text, so a day that does not exist, such as
 * 2026-02-30, gets through.
 */
const date = lazy(() => day('Use a date such as 2026-08-25'));

/** One student's mark. */
export const attendanceMarkSchema = lazy(() =>
  z.object({
    studentId: id,
    status: attendanceStatusSchema,
    arrivedAt: time.optional(),
    leftAt: time.optional(),
    note: upTo(200).optional(),
  }),
);

export const openRegisterSchema = lazy(() =>
  withRules(
    z.object({
      sectionId: id,
      sessionDate: date,
      mode: z.enum(['DAILY', 'PER_PERIOD']).default('DAILY'),
      bellPeriodId: id.optional(),
      subjectId: id.optional(),
    }),
    (body, report) => {
      // `mode` already has its default here, so a body without a mode counts as DAILY and needs no
      // lesson.
      if (body.mode === 'PER_PERIOD' && !body.bellPeriodId)
        report('Choose the lesson this register is for.', 'bellPeriodId');
    },
  ),
);

/**
 * At least one mark is required, even when only the note changes. Without `submit` the value is
 * false, so handing in has to be asked for.
 */
export const saveRegisterSchema = lazy(() =>
  z.object({
    marks: list(attendanceMarkSchema, 1, 200),
    note: upTo(2000).optional(),
    submit: yesNo.default(false),
  }),
);

export const registerQuerySchema = lazy(() =>
  z.object({
    sectionId: id.optional(),
    from: date.optional(),
    to: date.optional(),
    status: z.enum(['DRAFT', 'SUBMITTED']).optional(),
  }),
);

export const attendanceSummaryQuerySchema = lazy(() =>
  z.object({
    academicYearId: id,
    termId: id.optional(),
    sectionId: id.optional(),
    from: date.optional(),
    to: date.optional(),
  }),
);

/** Asks for another status on a register that was handed in. */
export const requestCorrectionSchema = lazy(() =>
  z.object({ recordId: id, toStatus: attendanceStatusSchema, reason: text(10, 1000) }),
);

export const reviewCorrectionSchema = lazy(() =>
  z.object({
    decision: z.enum(['APPROVED', 'REJECTED', 'INFO_REQUESTED']),
    note: upTo(1000).optional(),
  }),
);

export const recordInterventionSchema = lazy(() =>
  z.object({
    studentId: id,
    academicYearId: id,
    kind: z.enum(InterventionType),
    summary: text(5, 4000),
    occurredOn: date,
    followUpOn: date.optional(),
    outcome: upTo(4000).optional(),
  }),
);

/**
 * Query values arrive as text, so `take` is converted before its range is tested: "120" becomes
 * 120, and an absent value becomes 50.
 */
export const absenteeismQuerySchema = lazy(() =>
  z.object({
    academicYearId: id,
    sectionId: id.optional(),
    risk: z.enum(AbsenteeismRisk).optional(),
    take: numberFromText(whole(1, 200)).default(50),
  }),
);

/** Declares a day on which no register is expected. */
export const schoolClosureSchema = lazy(() =>
  z.object({
    date: day('Use a date such as 2026-09-15'),
    kind: z.enum(['HOLIDAY', 'CLOSURE', 'NO_COLLECTION']),
    reason: text(3, 200),
    branchId: uuidSchema.nullish(),
  }),
);
