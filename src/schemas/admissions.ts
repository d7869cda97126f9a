/*
 * Describes the bodies for admission intakes and for applications, from a family's first entry to
 * enrolment as a student. Value lists are declared once and feed the enum schemas. The base
 * intake, the student step and the schemas for deciding on or enrolling one application are turned
 * into further schemas, so a change to one of them reaches its derivatives. Apart from the order
 * of an intake's opening and closing days, no rule here compares two fields.
 */
import { GuardianRelationship } from '@/domain/academic';
import { Gender } from '@/domain/peopleAndPlaces';
import {
  amount,
  changes,
  date,
  email,
  instantText,
  lazy,
  list,
  number,
  numberFromText,
  page,
  text,
  upTo,
  whole,
  withRules,
  yesNo,
  z,
} from './fields';
import { ethiopianPhoneSchema, uuidSchema } from './shared';

/**
 * as const keeps the literal names, from which z.enum infers a union of exact values; without it
 * the type would widen to string.
 */
export const ADMISSION_CYCLE_STATUSES = ['DRAFT', 'OPEN', 'CLOSED', 'ARCHIVED'] as const;
/**
 * Which state may follow which is not decided by these schemas.
 */
export const APPLICATION_STATUSES = [
  'DRAFT',
  'SUBMITTED',
  'UNDER_REVIEW',
  'DOCUMENTS_REQUIRED',
  'INTERVIEW_SCHEDULED',
  'ACCEPTED',
  'WAITLISTED',
  'REJECTED',
  'WITHDRAWN',
  'ENROLLED',
] as const;
export const APPLICATION_DOCUMENT_TYPES = [
  'BIRTH_CERTIFICATE',
  'REPORT_CARD',
  'TRANSFER_LETTER',
  'PARENT_ID',
  'PASSPORT_PHOTO',
  'VACCINATION_RECORD',
  'MEDICAL_REPORT',
  'OTHER',
] as const;
/**
 * An array for code that has to list the values; guardianRelationshipSchema takes the enum object
 * itself, so both follow when a member is added.
 */
export const GUARDIAN_RELATIONSHIPS = Object.values(GuardianRelationship);

export const admissionCycleStatusSchema = lazy(() => z.enum(ADMISSION_CYCLE_STATUSES));
export const applicationStatusSchema = lazy(() => z.enum(APPLICATION_STATUSES));
export const applicationDocumentTypeSchema = lazy(() => z.enum(APPLICATION_DOCUMENT_TYPES));
export const guardianRelationshipSchema = lazy(() => z.enum(GuardianRelationship));

export const admissionSeatSchema = lazy(() =>
  z.object({ gradeLevelId: uuidSchema, capacity: whole(0, 2000) }),
);

/** A document that applicants bring, to all year groups or to those named. */
export const admissionRequirementSchema = lazy(() =>
  z.object({
    documentType: applicationDocumentTypeSchema,
    label: text(1, 120),
    description: upTo(500).optional(),
    isRequired: yesNo.default(true),
    gradeLevelIds: list(uuidSchema, 0, 30).default([]),
    sequence: whole(0, 99).default(0),
  }),
);

/**
 * Kept free of rules so that creation can add one and an update can loosen the fields. The fee is
 * text, with '0' as its default, and seats and requirements become empty lists when left out.
 */
const cycle = lazy(() =>
  z.object({
    academicYearId: uuidSchema,
    branchId: uuidSchema.nullish(),
    name: text(1, 120),
    description: upTo(2000).optional(),
    opensOn: date,
    closesOn: date,
    applicationFee: amount('Use an amount such as 300 or 300.00').default('0'),
    feeRequiredBeforeReview: yesNo.default(false),
    totalSeats: whole(0, 20_000).nullish(),
    instructions: upTo(4000).optional(),
    seats: list(admissionSeatSchema, 0, 30).default([]),
    requirements: list(admissionRequirementSchema, 0, 20).default([]),
  }),
);
export const createAdmissionCycleSchema = lazy(() =>
  withRules(cycle, ({ opensOn, closesOn }, report) => {
    // The days compare correctly as text because year, month and day stand in that order with
    // fixed widths: '2026-08-31' sorts before '2026-09-01' and is reported, while equal days pass.
    if (closesOn < opensOn) report('An intake cannot close before it opens', 'closesOn');
  }),
);
/**
 * Built from cycle and not from createAdmissionCycleSchema, so the rule on the two days is not
 * part of it. Without academicYearId, this body cannot move an intake to another year.
 */
export const updateAdmissionCycleSchema = lazy(() => changes(cycle).omit({ academicYearId: true }));

export const admissionCycleStatusChangeSchema = lazy(() =>
  z.object({ status: admissionCycleStatusSchema, reason: text(3, 500).optional() }),
);

// The five steps of a family's application.

export const applicationStudentStepSchema = lazy(() =>
  z.object({
    firstName: text(1, 80),
    middleName: upTo(80).optional(),
    lastName: text(1, 80),
    fullNameAmharic: upTo(200).optional(),
    gender: z.enum(Gender),
    dateOfBirth: date,
    dateOfBirthEc: upTo(12).optional(),
    placeOfBirth: upTo(120).optional(),
    nationality: text(2, 2).default('ET'),
    motherTongue: upTo(40).optional(),
    religion: upTo(30).optional(),
    photoFileId: uuidSchema.nullish(),
  }),
);

/**
 * The three names are optional, but the relationship and contactPhone are not, so this step cannot
 * be saved without a phone number.
 */
export const applicationGuardianStepSchema = lazy(() =>
  z.object({
    fatherName: upTo(160).optional(),
    motherName: upTo(160).optional(),
    guardianName: upTo(160).optional(),
    guardianRelationship: guardianRelationshipSchema,
    contactPhone: ethiopianPhoneSchema,
    alternatePhone: ethiopianPhoneSchema.optional(),
    contactEmail: email().optional(),
    guardianOccupation: upTo(120).optional(),
    guardianEmployer: upTo(160).optional(),
    guardianNationalId: upTo(40).optional(),
    address: upTo(500).optional(),
    city: upTo(100).optional(),
    region: upTo(50).optional(),
    subCity: upTo(100).optional(),
    woreda: upTo(50).optional(),
    kebele: upTo(50).optional(),
  }),
);

export const applicationAcademicStepSchema = lazy(() =>
  z.object({
    gradeLevelId: uuidSchema,
    previousSchool: upTo(200).optional(),
    previousGrade: upTo(20).optional(),
    previousResult: upTo(40).optional(),
    stream: z.enum(['NATURAL_SCIENCE', 'SOCIAL_SCIENCE']).nullish(),
  }),
);

export const applicationMedicalStepSchema = lazy(() =>
  z.object({
    bloodGroup: upTo(5).optional(),
    allergies: upTo(1000).optional(),
    medicalConditions: upTo(1000).optional(),
    medications: upTo(1000).optional(),
    hasSpecialNeeds: yesNo.default(false),
    specialNeedNotes: upTo(1000).optional(),
    emergencyContactName: upTo(160).optional(),
    emergencyContactPhone: ethiopianPhoneSchema.optional(),
  }),
);

/**
 * Nothing is required: {} is read as needsTransport false and needsHostel false.
 */
export const applicationExtrasStepSchema = lazy(() =>
  z.object({
    needsTransport: yesNo.default(false),
    pickupLocation: upTo(200).optional(),
    needsHostel: yesNo.default(false),
    languagesSpoken: upTo(200).optional(),
    interests: upTo(1000).optional(),
    comments: upTo(2000).optional(),
  }),
);

/**
 * Takes over the whole student step, so a field made required there is also required from the
 * first request on.
 */
export const startApplicationSchema = lazy(() =>
  applicationStudentStepSchema.extend({
    cycleId: uuidSchema,
    gradeLevelId: uuidSchema,
    contactPhone: ethiopianPhoneSchema,
    contactEmail: email().optional(),
  }),
);

/**
 * The step number picks the schema for data, and complaints then carry paths such as
 * data.contactPhone. The literals are numbers and text is not converted, so '2' fails. A step has
 * to arrive with all its required fields; half a step is refused.
 */
export const saveApplicationStepSchema = lazy(() =>
  z.discriminatedUnion('step', [
    z.object({ step: z.literal(1), data: applicationStudentStepSchema }),
    z.object({ step: z.literal(2), data: applicationGuardianStepSchema }),
    z.object({ step: z.literal(3), data: applicationAcademicStepSchema }),
    z.object({ step: z.literal(4), data: applicationMedicalStepSchema }),
    z.object({ step: z.literal(5), data: applicationExtrasStepSchema }),
  ]),
);

export const attachApplicationDocumentSchema = lazy(() =>
  z.object({ documentType: applicationDocumentTypeSchema, fileId: uuidSchema }),
);

/**
 * Only true itself passes; false and a missing value both get this message.
 */
export const submitApplicationSchema = lazy(() =>
  z.object({
    acceptTerms: z.literal(true, 'Please confirm the details are accurate before submitting'),
  }),
);

export const trackApplicationSchema = lazy(() => z.object({ trackingCode: text(6, 24) }));
export const withdrawApplicationSchema = lazy(() => z.object({ reason: text(3, 1000) }));

// The office's work on applications.

export const applicationQuerySchema = lazy(() =>
  z.object({
    cycleId: uuidSchema.optional(),
    gradeLevelId: uuidSchema.optional(),
    status: applicationStatusSchema.optional(),
    search: upTo(120).optional(),
    page,
    pageSize: numberFromText(whole(1, 100)).default(25),
  }),
);

export const verifyDocumentSchema = lazy(() =>
  z.object({ status: z.enum(['VERIFIED', 'REJECTED']), rejectionReason: upTo(500).optional() }),
);

export const requestInformationSchema = lazy(() =>
  z.object({ message: text(3, 2000), documentTypes: list(applicationDocumentTypeSchema, 0, 10).default([]) }),
);

export const scheduleInterviewSchema = lazy(() =>
  z.object({ interviewAt: instantText, note: upTo(1000).optional() }),
);
/**
 * Both fields are optional, so notes can be sent without a score and a score without notes; 0 is a
 * valid score.
 */
export const recordInterviewSchema = lazy(() =>
  z.object({ interviewScore: number(0, 100).optional(), interviewNotes: upTo(2000).optional() }),
);

/**
 * The name of this constant matters: the shorthand { ids } in the two extend calls below makes it
 * the field name in the request, so renaming it would change what callers must send.
 */
const ids = lazy(() => list(uuidSchema, 1, 300, 'Choose at least one'));

export const decideApplicationSchema = lazy(() =>
  z.object({
    decision: z.enum(['ACCEPT', 'REJECT', 'WAITLIST']),
    reason: text(3, 2000),
    offerExpiresOn: date.optional(),
  }),
);
/**
 * One decision and one reason cover the whole list of 1 to 300 applications.
 */
export const decideApplicationsSchema = lazy(() => decideApplicationSchema.extend({ ids }));

/** Turns an accepted application into a student of the school. */
export const enrolApplicationSchema = lazy(() =>
  z.object({
    academicYearId: uuidSchema,
    sectionId: uuidSchema.nullish(),
    enrolledOn: date,
    createGuardianAccount: yesNo.default(true),
    createStudentAccount: yesNo.default(false),
    sendWelcomeMessage: yesNo.default(true),
    reason: text(3, 500).optional(),
  }),
);
/**
 * The year, the section and the choices about accounts are sent once and go with the whole list.
 */
export const enrolApplicationsSchema = lazy(() => enrolApplicationSchema.extend({ ids }));
