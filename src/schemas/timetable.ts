/*
 * Defines the request shapes for building a timetable, from bell schedules and rooms through
 * teaching loads and constraints to generating and publishing. Field schemas check each value
 * alone. Where values depend on each other, as in a bell schedule or a constraint, `withRules`
 * adds a function that reads the parsed body and reports issues at a path.
 */
import {
  changes,
  code,
  id,
  instant,
  lazy,
  list,
  text,
  time,
  upTo,
  whole,
  withRules,
  yesNo,
  z,
} from './fields';

/** Monday is 1, Sunday 7. */
const weekday = lazy(() => whole(1, 7));

/**
 * Shared by rooms and teaching loads, so a load can only require a kind that a room can have.
 */
const roomKind = lazy(() =>
  z.enum(['CLASSROOM', 'SCIENCE_LAB', 'ICT_LAB', 'LIBRARY', 'GYM', 'HALL', 'WORKSHOP']),
);

/** One period of the school day. */
export const bellPeriodSchema = lazy(() =>
  z.object({
    sequence: whole(1, 20),
    label: text(1, 40),
    startsAt: time,
    endsAt: time,
    kind: z.enum(['LESSON', 'BREAK', 'ASSEMBLY', 'LUNCH']).default('LESSON'),
  }),
);

/**
 * The rules also run when a time has the wrong format, so they must cope with such text and may
 * add a second issue to the same field.
 */
export const createBellScheduleSchema = lazy(() =>
  withRules(
    z.object({
      branchId: id,
      name: text(2, 80),
      nameAmharic: upTo(80).optional(),
      teachingDays: list(weekday, 1, 7).default([1, 2, 3, 4, 5]),
      isDefault: yesNo.default(false),
      periods: list(bellPeriodSchema, 1, 20),
    }),
    ({ teachingDays, periods }, report) => {
      // A set drops repeats: [1, 2, 2] leaves two of three, which gives the duplicate away.
      if (new Set(teachingDays).size < teachingDays.length)
        report('A teaching day is listed twice', 'teachingDays');
      if (new Set(periods.map(period => period.sequence)).size < periods.length)
        report('Two periods share the same position in the day', 'periods');

      // Positions in the day, which are not always those in which the periods were sent.
      const inOrder = [...periods].sort((a, b) => a.sequence - b.sequence);
      // Comparing each period only with the one before it is enough: if every period ends after it
      // starts and none starts before its predecessor ends, no two of the day can overlap.
      inOrder.forEach((period, position) => {
        // Undefined for the first period, which has no predecessor to overlap.
        const before = inOrder[position - 1];
        // Compared as text, which follows the clock only because valid times have two-digit hours:
        // '08:40' sorts before '09:20'. Equal times are refused too, so a period cannot be empty.
        if (period.endsAt <= period.startsAt)
          report(`${period.label} ends before it starts`, 'periods', position, 'endsAt');
        // Strict, so a period may start at 08:40 when the one before ends at 08:40.
        if (before && period.startsAt < before.endsAt)
          report(
            `${period.label} starts before ${before.label} has finished`,
            'periods',
            position,
            'startsAt',
          );
      });

      // A period sent without a kind counts here, as its default has already made it a LESSON.
      if (!periods.some(period => period.kind === 'LESSON'))
        report('A school day needs at least one lesson period', 'periods');
    },
  ),
);

/**
 * The limit of seven applies to the days as sent; only then are repeats removed and the rest
 * sorted, so [5, 1, 5] becomes [1, 5].
 */
export const createRoomSchema = lazy(() =>
  z.object({
    branchId: id,
    code: code(1, 20),
    name: text(1, 80),
    kind: roomKind.default('CLASSROOM'),
    capacity: whole(1, 500).default(40),
    availableDays: list(weekday, 0, 7)
      .transform(days => [...new Set(days)].sort((a, b) => a - b))
      .default([]),
  }),
);
/**
 * An update cannot move a room to another branch, since a branchId that is sent gets dropped.
 * `isActive` is added after `changes` has run, so it has to be made optional by itself.
 */
export const updateRoomSchema = lazy(() =>
  changes(createRoomSchema).omit({ branchId: true }).extend({ isActive: yesNo.optional() }),
);

/** Which teacher teaches a subject to a section, and how often. */
export const assignTeachingLoadSchema = lazy(() =>
  z.object({
    academicYearId: id,
    sectionId: id,
    subjectId: id,
    teacherId: id,
    periodsPerWeek: whole(1, 40).optional(),
    requiresRoomKind: roomKind.optional(),
  }),
);

/** When a teacher cannot teach, or would rather not: a day, a period of every day, or a period of one day. */
export const teacherConstraintSchema = lazy(() =>
  withRules(
    z.object({
      academicYearId: id,
      teacherId: id,
      dayOfWeek: weekday.nullish(),
      bellPeriodId: id.nullish(),
      kind: z.enum(['UNAVAILABLE', 'PREFER_NOT']).default('UNAVAILABLE'),
      reason: upTo(200).optional(),
    }),
    (body, report) => {
      // Loose equality catches both null and a field that was left out.
      if (body.dayOfWeek == null && body.bellPeriodId == null)
        report(
          'Say which day, which period, or both — blocking every period of every day is not a constraint',
          'dayOfWeek',
        );
    },
  ),
);

export const createTimetableSchema = lazy(() =>
  z.object({
    branchId: id,
    academicYearId: id,
    termId: id.optional(),
    bellScheduleId: id,
    name: text(2, 80),
    notes: upTo(2000).optional(),
  }),
);

/**
 * Every setting has a default, so an empty body is a valid request and replaces nothing unless
 * told to.
 */
export const generateTimetableSchema = lazy(() =>
  z.object({
    maxPeriodsPerTeacherPerDay: whole(1, 20).default(6),
    maxLessonsPerSubjectPerDay: whole(1, 6).default(2),
    replaceExisting: yesNo.default(false),
    teacherDays: z.enum(['COMPACT', 'SPREAD']).default('COMPACT'),
  }),
);

/** One lesson placed in a timetable. */
export const upsertSlotSchema = lazy(() =>
  z.object({
    sectionId: id,
    subjectId: id,
    teacherId: id.nullish(),
    roomId: id.nullish(),
    bellPeriodId: id,
    dayOfWeek: weekday,
    note: upTo(200).optional(),
  }),
);

export const publishTimetableSchema = lazy(() =>
  z.object({ effectiveFrom: instant.optional(), acceptShortfall: yesNo.default(false) }),
);
