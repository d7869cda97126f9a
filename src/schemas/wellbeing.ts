/*
 * Checks and normalises what is sent about health, discipline, behaviour and boarding, using Zod
 * objects built from the shared field helpers. Each schema is built inside a lazy callback.
 * Variants are derived instead of written out: the update schemas go through changes, and the
 * group schemas swap studentId for a capped studentIds list. A limit or field altered in a base
 * schema therefore reaches its variants too. Fields marked nullish accept null as well as absence,
 * while optional ones accept only absence.
 */
import {
  changes,
  date,
  instantText,
  lazy,
  list,
  number,
  numberFromText,
  text,
  upTo,
  whole,
  yesNo,
  z,
} from './fields';
import { moneySchema } from './finance';
import { ethiopianPhoneSchema, studentIdsSchema, uuidSchema } from './shared';

/**
 * The literal tuple gives z.enum its exact values; as a plain string array it would lose them in
 * the inferred type. 'MINOR' must stay in it, being the default of a new incident.
 */
export const DISCIPLINE_SEVERITIES = ['MINOR', 'MODERATE', 'SERIOUS', 'SEVERE'] as const;
export const ACTION_KINDS = [
  'VERBAL_WARNING',
  'WRITTEN_WARNING',
  'DETENTION',
  'COMMUNITY_SERVICE',
  'PARENT_MEETING',
  'SUSPENSION',
  'EXCLUSION',
  'COUNSELLING',
  'OTHER',
] as const;

// Health.

/** What the clinic knows of a student. The form sends all of it as typed, with null for an emptied field. */
export const healthRecordSchema = lazy(() =>
  z.object({
    bloodGroup: upTo(5).nullish(),
    heightCm: numberFromText(number(30, 250)).nullish(),
    weightKg: numberFromText(number(2, 250)).nullish(),
    measuredOn: date.nullish(),
    allergies: upTo(2000).nullish(),
    chronicConditions: upTo(2000).nullish(),
    regularMedication: upTo(2000).nullish(),
    dietaryNeeds: upTo(1000).nullish(),
    disabilities: upTo(2000).nullish(),
    visionNotes: upTo(1000).nullish(),
    hearingNotes: upTo(1000).nullish(),
    doctorName: upTo(160).nullish(),
    doctorPhone: upTo(30).nullish(),
    hospitalName: upTo(200).nullish(),
    insurer: upTo(160).nullish(),
    insuranceNumber: upTo(60).nullish(),
    emergencyContactName: upTo(160).nullish(),
    emergencyContactPhone: ethiopianPhoneSchema.nullish(),
    consentToTreat: yesNo.default(false),
    consentNotes: upTo(1000).nullish(),
  }),
);

/**
 * Only certificateFileId may be null here. The other fields that may be missing have to be left
 * out, not sent as null.
 */
export const immunisationSchema = lazy(() =>
  z.object({
    vaccine: text(1, 120),
    dose: upTo(40).optional(),
    givenOn: date,
    nextDueOn: date.optional(),
    administeredBy: upTo(160).optional(),
    certificateFileId: uuidSchema.nullish(),
    notes: upTo(1000).optional(),
  }),
);

/**
 * Temperature and pulse are not wrapped in numberFromText as the health record's measurements are,
 * so the sender provides real numbers. An empty reading may be null. With only a student and a
 * complaint, the visit becomes an illness after which the student returned to class, with no
 * notice to the guardian.
 */
export const clinicVisitSchema = lazy(() =>
  z.object({
    studentId: uuidSchema,
    kind: z.enum(['ILLNESS', 'INJURY', 'MEDICATION', 'CHECKUP', 'SCREENING', 'OTHER']).default('ILLNESS'),
    complaint: text(3, 2000),
    assessment: upTo(2000).optional(),
    treatment: upTo(2000).optional(),
    medicationGiven: upTo(1000).optional(),
    temperatureC: number(25, 45).nullish(),
    pulse: whole(20, 250).nullish(),
    bloodPressure: upTo(12).optional(),
    outcome: z
      .enum(['RETURNED_TO_CLASS', 'SENT_HOME', 'REFERRED', 'ADMITTED', 'RESTED'])
      .default('RETURNED_TO_CLASS'),
    referredTo: upTo(200).optional(),
    notifyGuardian: yesNo.default(false),
    isConfidential: yesNo.default(false),
  }),
);

// Discipline and behaviour.

export const createIncidentSchema = lazy(() =>
  z.object({
    studentId: uuidSchema,
    otherStudentIds: list(uuidSchema, 0, 20).default([]),
    occurredAt: instantText,
    location: upTo(160).optional(),
    category: text(1, 40),
    severity: z.enum(DISCIPLINE_SEVERITIES).default('MINOR'),
    description: text(5, 5000),
    witnesses: upTo(1000).optional(),
    isConfidential: yesNo.default(false),
  }),
);
/**
 * The student is taken out of the shape, so an edit cannot move an incident to somebody else. The
 * other students involved can still be changed.
 */
export const updateIncidentSchema = lazy(() => changes(createIncidentSchema).omit({ studentId: true }));

/**
 * Leaving out notifyGuardian here means true, the reverse of a clinic visit, so a caller who wants
 * no notice must send false.
 */
export const decideIncidentSchema = lazy(() =>
  z.object({
    status: z.enum(['ACTION_TAKEN', 'RESOLVED', 'DISMISSED']),
    findings: text(5, 5000),
    notifyGuardian: yesNo.default(true),
  }),
);

/**
 * The dates and days are optional because a spoken warning has no duration: kind and details are
 * enough. When days is given, it is a whole number from 1 to 365.
 */
export const disciplineActionSchema = lazy(() =>
  z.object({
    kind: z.enum(ACTION_KINDS),
    details: text(3, 2000),
    startsOn: date.optional(),
    endsOn: date.optional(),
    days: whole(1, 365).nullish(),
  }),
);

export const behaviourNoteSchema = lazy(() =>
  z.object({
    studentId: uuidSchema,
    tone: z.enum(['POSITIVE', 'CONCERN', 'NEUTRAL']).default('NEUTRAL'),
    body: text(10, 2000),
    occurredOn: date.optional(),
  }),
);
/**
 * One note for as many as 300 students. Body limits, tone and its 'NEUTRAL' default come from the
 * single note, so both forms stay alike.
 */
export const behaviourNoteManySchema = lazy(() =>
  behaviourNoteSchema.omit({ studentId: true }).extend({ studentIds: studentIdsSchema(300) }),
);

export const retractBehaviourNoteSchema = lazy(() => z.object({ reason: text(10, 1000) }));

// Boarding.

export const createHostelSchema = lazy(() =>
  z.object({
    name: text(1, 120),
    kind: z.enum(['BOYS', 'GIRLS', 'MIXED']).default('MIXED'),
    wardenUserId: uuidSchema.nullish(),
    address: upTo(500).optional(),
    phone: upTo(30).optional(),
    feePerTerm: moneySchema.default('0'),
    notes: upTo(2000).optional(),
  }),
);
/**
 * isActive exists only for updates and has no default, so an edit that doesn't mention it brings
 * no value for it.
 */
export const updateHostelSchema = lazy(() =>
  changes(createHostelSchema).extend({ isActive: yesNo.optional() }),
);

/**
 * The room number is text, so a value such as 'B-12' fits; beds is a whole number from 1 to 60.
 */
export const hostelRoomSchema = lazy(() =>
  z.object({
    number: text(1, 20),
    floor: upTo(20).optional(),
    kind: z.enum(['DORMITORY', 'SHARED', 'SINGLE']).default('SHARED'),
    beds: whole(1, 60),
    notes: upTo(1000).optional(),
  }),
);

export const allocateBedSchema = lazy(() =>
  z.object({
    studentId: uuidSchema,
    roomId: uuidSchema,
    academicYearId: uuidSchema,
    bedNumber: upTo(10).optional(),
    startsOn: date,
    notes: upTo(1000).optional(),
  }),
);
/**
 * The whole group shares room, year, start date and notes. bedNumber goes because one number
 * cannot fit several students. A list of 101 is refused with 'No more than 100 at once'.
 */
export const allocateBedManySchema = lazy(() =>
  allocateBedSchema.omit({ studentId: true, bedNumber: true }).extend({ studentIds: studentIdsSchema(100) }),
);

export const hostelVisitSchema = lazy(() =>
  z.object({
    studentId: uuidSchema,
    visitorName: text(2, 160),
    relationship: upTo(40).optional(),
    phone: upTo(30).optional(),
    idNumber: upTo(40).optional(),
    notes: upTo(1000).optional(),
  }),
);

/** A boarder asks to be away for some days. */
export const hostelLeaveSchema = lazy(() =>
  z.object({
    studentId: uuidSchema,
    kind: z.enum(['WEEKEND', 'HOLIDAY', 'MEDICAL', 'FAMILY', 'OTHER']).default('WEEKEND'),
    reason: text(3, 1000),
    leavesOn: date,
    returnsOn: date,
    collectedBy: upTo(160).optional(),
  }),
);
/**
 * The note is optional for a refusal as well as for an approval.
 */
export const decideLeaveSchema = lazy(() =>
  z.object({ status: z.enum(['APPROVED', 'REFUSED']), decisionNote: upTo(1000).optional() }),
);
