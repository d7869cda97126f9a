/*
 * Describes the request bodies for curricula, subjects, academic years, class sections and the
 * choice of streams. Each schema is handed to lazy as a builder function, and small ones such as
 * the stream enum are reused inside larger ones. A parsed body has its defaults filled in, so the
 * code that receives it need not handle their absence. The checks concern single fields and list
 * lengths; no rule here compares two fields.
 */
import { AcademicStream } from '@/domain/academic';
import { CALENDAR_DAY, code, id, instant, lazy, list, text, upTo, whole, yesNo, z } from './fields';

/**
 * Ties subjects and class sections to the fixed enum; stream options, choices and assignments take
 * text codes instead.
 */
const stream = lazy(() => z.enum(AcademicStream));

export const applyCurriculumSchema = lazy(() =>
  z.object({
    framework: z.enum(['ETHIOPIAN_MOE_2025', 'ETHIOPIAN_LEGACY']),
    makeCurrent: yesNo.default(true),
  }),
);

/**
 * The pattern alone would accept an empty string, so the minimum length rests on code(2, 20).
 */
export const createSubjectSchema = lazy(() =>
  z.object({
    code: code(2, 20).regex(/^[A-Z0-9-]*$/, 'Use capital letters, numbers and hyphens'),
    name: text(2, 120),
    nameAmharic: upTo(120).optional(),
    category: z.enum(['CORE', 'ELECTIVE', 'EXTRACURRICULAR']).default('ELECTIVE'),
    stream: stream.optional(),
    periodsPerWeek: whole(0, 40).default(0),
    isExaminable: yesNo.default(true),
  }),
);

export const createAcademicYearSchema = lazy(() =>
  z.object({
    ethiopianYear: whole(2000, 2100),
    termStructure: z.enum(['SEMESTER', 'TRIMESTER', 'QUARTER']).default('SEMESTER'),
    startsOn: instant.optional(),
    endsOn: instant.optional(),
    makeActive: yesNo.default(false),
    terms: z
      .array(
        z.object({
          sequence: whole(1, 6),
          name: text(2, 60),
          nameAmharic: upTo(60).optional(),
          startsOn: instant,
          endsOn: instant,
        }),
      )
      .optional(),
  }),
);

export const createClassSectionSchema = lazy(() =>
  z.object({
    branchId: id,
    academicYearId: id,
    gradeLevelId: id,
    section: code(1, 20).regex(/^[A-Z0-9 -]*$/, 'Use capital letters, numbers, spaces and hyphens'),
    capacity: whole(1, 200).default(40),
    stream: stream.optional(),
    classTeacherId: id.optional(),
    roomName: upTo(60).optional(),
  }),
);

/**
 * There are no defaults here: an omitted field must stay absent, or saving a new room name would
 * also reset the capacity to 40. Null passes for the teacher and the room, which keeps an emptied
 * field distinct from one left out.
 */
export const updateClassSectionSchema = lazy(() =>
  z.object({
    capacity: whole(1, 200).optional(),
    classTeacherId: id.nullish(),
    roomName: upTo(60).nullish(),
    isActive: yesNo.optional(),
  }),
);

export const placeInClassSchema = lazy(() => z.object({ enrollmentIds: list(id, 1, 200) }));

export const distributeIntoClassesSchema = lazy(() =>
  z.object({
    enrollmentIds: list(id, 1, 600),
    sectionIds: list(id, 1, 20),
    strategy: z.enum(['SPREAD', 'FILL']).default('SPREAD'),
    balanceGender: yesNo.default(false),
  }),
);

/** A stream that the school offers. */
export const streamOptionSchema = lazy(() =>
  z.object({
    code: text(2, 30).regex(/^[A-Z0-9_]*$/, 'Use capitals, digits and underscores.'),
    label: text(2, 60),
    description: upTo(300).optional(),
    typicalSubjects: list(upTo(60), 0, 20).optional(),
  }),
);

export const streamListSchema = lazy(() => z.object({ streams: list(streamOptionSchema, 2, 8) }));

export const openStreamWindowSchema = lazy(() =>
  z.object({
    academicYearId: id,
    gradeLevelId: id,
    opensOn: z.string().regex(CALENDAR_DAY),
    closesOn: z.string().regex(CALENDAR_DAY),
    offeredStreams: list(upTo(30), 0, 8).optional(),
    capacities: z.record(z.string(), whole(0, 5000)).optional(),
    guidance: upTo(2000).optional(),
  }),
);

/**
 * The bounds of 2 and 30 match those of a stream option's code, so a code that can be offered also
 * fits here.
 */
export const chooseStreamSchema = lazy(() =>
  z.object({
    firstChoice: text(2, 30),
    secondChoice: text(2, 30).optional(),
    rationale: upTo(2000).optional(),
    intendedField: upTo(120).optional(),
  }),
);

/**
 * One invalid decision fails the whole body, not just its own entry.
 */
export const assignStreamsSchema = lazy(() =>
  z.object({
    decisions: list(
      z.object({
        preferenceId: id,
        stream: text(2, 30),
        sectionId: id.optional(),
        note: upTo(1000).optional(),
      }),
      1,
      500,
    ),
  }),
);
