/*
 * Defines the request shapes for enrolling, changing, withdrawing and promoting students, and for
 * linking their guardians. The student shape is the base: enrolment nests it beside a list of
 * guardians, and the update schema is derived from it, so a field added there reaches both.
 * Parsing also converts values and fills in defaults, so later code should work with the parsed
 * value and not with the body as sent.
 */
import {
  changes,
  id,
  instant,
  lazy,
  list,
  number,
  matching,
  numberFromText,
  page,
  text,
  upTo,
  whole,
  withRules,
  yesNo,
  yesNoFromText,
  z,
} from './fields';
import { AcademicStream } from '@/domain/academic';
import { ADMISSION_TYPES } from './idCardWords';
import { emailSchema, ETHIOPIAN_REGIONS, ethiopianPhoneSchema, personNameSchema } from './shared';

/**
 * Used both for a guardian entered during enrolment and for one linked by id, so a value added
 * here is accepted in both places.
 */
const relationship = lazy(() =>
  z.enum(['FATHER', 'MOTHER', 'GRANDPARENT', 'UNCLE', 'AUNT', 'SIBLING', 'LEGAL_GUARDIAN', 'OTHER']),
);

/** What a guardian may do and is called for. */
const guardianDuties = () => ({
  isPrimary: yesNo.optional(),
  isBillPayer: yesNo.optional(),
  canCollect: yesNo.optional(),
  isEmergencyContact: yesNo.optional(),
});

/**
 * The duties are optional and have no default, so one that is not sent stays undefined; the
 * enrolment rules count that as a no.
 */
export const guardianInputSchema = lazy(() =>
  z.object({
    firstName: personNameSchema,
    middleName: personNameSchema.optional(),
    lastName: personNameSchema,
    fullNameAmharic: upTo(200).optional(),
    phone: ethiopianPhoneSchema,
    alternatePhone: ethiopianPhoneSchema.optional(),
    email: emailSchema.optional(),
    nationalId: upTo(40).optional(),
    occupation: upTo(120).optional(),
    relationship,
    ...guardianDuties(),
  }),
);

/**
 * 120 years of 365.25 days are 43,830 days, or 3,786,912,000,000 ms; the quarter day averages out
 * leap years.
 */
const LONGEST_LIFE_MS = 120 * 365.25 * 24 * 3_600_000;

/**
 * Both checks read the clock when a value is parsed, not when the schema is built, so the limits
 * keep moving in a long-running process. Text that is no date fails earlier and draws only that
 * one issue.
 */
const dateOfBirth = lazy(() =>
  instant
    .refine(born => born.getTime() < Date.now(), 'A date of birth cannot be in the future')
    .refine(born => born.getTime() > Date.now() - LONGEST_LIFE_MS, 'Check the date of birth'),
);

/**
 * Only the shape of the Ethiopian date is checked, and it stays text: 7/3/2017 passes without
 * leading zeros, 7-3-2017 does not.
 */
export const studentInputSchema = lazy(() =>
  z.object({
    firstName: personNameSchema,
    middleName: personNameSchema.optional(),
    lastName: personNameSchema,
    fullNameAmharic: upTo(200).optional(),
    dateOfBirth,
    dateOfBirthEc: matching(
      /^\d{1,2}\/\d{1,2}\/\d{4}$/,
      'Use DD/MM/YYYY in the Ethiopian calendar',
    ).optional(),
    gender: z.enum(['MALE', 'FEMALE']),
    nationality: text(2, 2).default('ET'),
    religion: upTo(30).optional(),
    motherTongue: upTo(40).optional(),
    bloodGroup: z.enum(['A+', 'A-', 'B+', 'B-', 'AB+', 'AB-', 'O+', 'O-']).optional(),
    address: upTo(500).optional(),
    city: upTo(100).optional(),
    region: z.enum(ETHIOPIAN_REGIONS).optional(),
    subCity: upTo(100).optional(),
    woreda: upTo(50).optional(),
    kebele: upTo(50).optional(),
    hasSpecialNeeds: yesNo.default(false),
    specialNeedType: upTo(40).optional(),
    specialNeedSeverity: z.enum(['MILD', 'MODERATE', 'SEVERE']).optional(),
    specialNeedNotes: upTo(2000).optional(),
    isOrphan: yesNo.default(false),
    isInternallyDisplaced: yesNo.default(false),
    isRefugee: yesNo.default(false),
    previousSchool: upTo(200).optional(),
    admissionType: z.enum(ADMISSION_TYPES).optional(),
  }),
);

/**
 * The names listed are the fields that a change may clear by sending null: `middleName: null`
 * passes, while `firstName: null` is refused. A new optional field of the student must be added
 * here too if it is to be clearable.
 */
export const updateStudentSchema = lazy(() =>
  changes(studentInputSchema, [
    'fullNameAmharic',
    'middleName',
    'dateOfBirthEc',
    'religion',
    'motherTongue',
    'bloodGroup',
    'address',
    'city',
    'region',
    'subCity',
    'woreda',
    'kebele',
    'specialNeedType',
    'specialNeedSeverity',
    'specialNeedNotes',
    'previousSchool',
  ]),
);

/**
 * The rules sit on the whole body because they compare guardians with each other, which the schema
 * of one guardian cannot do.
 */
export const enrollStudentSchema = lazy(() =>
  withRules(
    z.object({
      student: studentInputSchema,
      guardians: list(guardianInputSchema, 1, 6, 'Add at least one guardian'),
      gradeLevelId: id,
      sectionId: id.optional(),
      branchId: id,
      stream: z.enum(AcademicStream).optional(),
      enrollmentType: z.enum(['NEW', 'RETURNING', 'TRANSFER_IN', 'REPEATING', 'PROMOTED']).default('NEW'),
      academicYearId: id.optional(),
      createLogin: yesNo.default(false),
    }),
    ({ guardians }, report) => {
      // Only more than one is refused, so a list in which nobody is marked as primary still
      // passes.
      if (guardians.filter(guardian => guardian.isPrimary).length > 1)
        report('Only one guardian can be the primary contact', 'guardians');
      // Checked apart from the primary contact, so one body can draw both messages, and one
      // guardian may hold both roles.
      if (guardians.filter(guardian => guardian.isBillPayer).length > 1)
        report('Only one guardian can be the bill payer', 'guardians');
    },
  ),
);

/**
 * The address may be left out or null; one that is given must still pass the email rule.
 */
export const issueStudentLoginSchema = lazy(() => z.object({ email: emailSchema.nullish() }));

/**
 * The reason needs at least ten characters, so a bare "moved" is refused with the message given
 * here.
 */
export const withdrawStudentSchema = lazy(() =>
  z.object({
    reason: text(10, 1000, 'Record why the student is leaving'),
    leavingSchool: yesNo.default(false),
  }),
);

/**
 * Names the guardian by id instead of repeating name and phone; relationship and duties are sent
 * with the link.
 */
export const linkGuardianSchema = lazy(() => z.object({ guardianId: id, relationship, ...guardianDuties() }));

/** One student's outcome, set by hand. */
export const promotionOverrideSchema = lazy(() =>
  z.object({
    enrollmentId: id,
    outcome: z.enum(['PROMOTED', 'RETAINED', 'GRADUATED']),
    reason: text(10, 1000),
  }),
);

/**
 * Overrides default to an empty list, so code after parsing can loop over them without checking
 * for undefined.
 */
export const promoteCohortSchema = lazy(() =>
  z.object({
    fromAcademicYearId: id,
    toAcademicYearId: id,
    gradeLevelId: id,
    branchId: id.optional(),
    overrides: list(promotionOverrideSchema, 0, 500).default([]),
  }),
);
/**
 * Derived from the promotion body so that both follow the same rules. The overrides stay in, which
 * lets a preview carry the same outcomes set by hand.
 */
export const promotionPreviewSchema = lazy(() => promoteCohortSchema.omit({ toAcademicYearId: true }));

/** What a student needs to move up; null stands for a criterion that does not count. */
export const promotionPolicySchema = lazy(() =>
  z.object({
    minimumAveragePercent: number(0, 100),
    minimumSubjectPercent: number(0, 100).nullable().default(null),
    maximumFailedSubjects: whole(0, 30).nullable().default(null),
    maximumCoreFailedSubjects: whole(0, 30).nullable().default(null),
    minimumSubjectsPassed: whole(0, 30).nullable().default(null),
    minimumAttendancePercent: number(0, 100).nullable().default(null),
    requirePublishedResults: yesNo.default(true),
  }),
);

/**
 * Query values arrive as text, so the page size is turned into a number before its range is
 * checked: '100' gives 100, '101' is refused, and leaving it out gives 25.
 */
export const studentQuerySchema = lazy(() =>
  z.object({
    search: upTo(100).optional(),
    gradeLevelId: id.optional(),
    sectionId: id.optional(),
    branchId: id.optional(),
    status: z.enum(['ACTIVE', 'GRADUATED', 'TRANSFERRED_OUT', 'WITHDRAWN', 'SUSPENDED']).optional(),
    hasSpecialNeeds: yesNoFromText.optional(),
    page,
    pageSize: numberFromText(whole(1, 100)).default(25),
  }),
);
