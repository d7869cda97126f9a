/*
 * Describes what may be sent about staff: their records, leave, attendance, pay, reviews and
 * mailboxes. Each schema checks the form of one request, and withRules adds the rules that compare
 * two of its fields. Amounts and dates stay text after reading, so money is not rounded and days
 * are not shifted by a time zone. Update schemas are derived from the creation ones through
 * changes, which keeps creation defaults out of them.
 */
import {
  amount,
  changes,
  date,
  instantText,
  lazy,
  list,
  number,
  text,
  upTo,
  whole,
  withRules,
  yesNo,
  z,
} from './fields';
import { ethiopianPhoneSchema, passwordSchema, uuidSchema } from './shared';

/**
 * Without the constant assertion the list would be typed as plain strings, and the schemas built
 * on it would lose the exact names.
 */
export const STAFF_CATEGORIES = ['TEACHING', 'ADMINISTRATIVE', 'SUPPORT', 'MANAGEMENT'] as const;
export const EMPLOYMENT_TYPES = ['PERMANENT', 'CONTRACT', 'PROBATION', 'PART_TIME', 'TEMPORARY'] as const;
/**
 * The last three also stand in endEmploymentSchema, written out again. A new way of leaving has to
 * be added in both places.
 */
export const STAFF_STATUSES = [
  'ACTIVE',
  'ON_LEAVE',
  'SUSPENDED',
  'RESIGNED',
  'TERMINATED',
  'RETIRED',
] as const;

/**
 * The amount comes out as text, which is why defaults are written '0' and not 0. A comma is
 * refused: '8000.50' passes and '8,000' does not.
 */
const pay = lazy(() => amount('Use an amount such as 8000 or 8000.50'));

// Staff records.

export const createStaffSchema = lazy(() =>
  z.object({
    userId: uuidSchema,
    category: z.enum(STAFF_CATEGORIES).default('TEACHING'),
    jobTitle: text(1, 120),
    department: upTo(120).optional(),
    reportsToUserId: uuidSchema.nullish(),
    employmentType: z.enum(EMPLOYMENT_TYPES).default('PERMANENT'),
    hiredOn: date,
    contractStartsOn: date.optional(),
    contractEndsOn: date.optional(),
    probationEndsOn: date.optional(),
    qualification: upTo(200).optional(),
    specialisation: upTo(200).optional(),
    yearsOfExperience: whole(0, 70).nullish(),
    basicSalary: pay.default('0'),
    tinNumber: upTo(40).optional(),
    pensionNumber: upTo(40).optional(),
    pensionable: yesNo.default(true),
    bankName: upTo(120).optional(),
    bankAccountNumber: upTo(60).optional(),
    bankBranch: upTo(120).optional(),
    nationalId: upTo(40).optional(),
    dateOfBirth: date.optional(),
    gender: z.enum(['MALE', 'FEMALE', 'OTHER']).optional(),
    maritalStatus: upTo(20).optional(),
    address: upTo(500).optional(),
    emergencyContactName: upTo(160).optional(),
    emergencyContactPhone: ethiopianPhoneSchema.optional(),
    photoFileId: uuidSchema.nullish(),
    documentFileIds: list(uuidSchema, 0, 20).default([]),
  }),
);
/**
 * A userId that is sent gets dropped, so an update cannot move a record to another account. The
 * defaults have to stay out as well: otherwise a change of job title would set basicSalary to '0'
 * and category to TEACHING.
 */
export const updateStaffSchema = lazy(() => changes(createStaffSchema).omit({ userId: true }));

/**
 * Only the three final statuses pass, so this request cannot put someone on leave or make them
 * active again. The reason needs five characters after trimming.
 */
export const endEmploymentSchema = lazy(() =>
  z.object({
    status: z.enum(['RESIGNED', 'TERMINATED', 'RETIRED']),
    leftOn: date,
    reason: text(5, 2000),
  }),
);

// Leave and the staff register.

export const leaveTypeSchema = lazy(() =>
  z.object({
    name: text(1, 80),
    code: text(1, 20),
    daysPerYear: whole(0, 365).default(0),
    isPaid: yesNo.default(true),
    carriesOver: yesNo.default(false),
    needsEvidence: yesNo.default(false),
  }),
);

/** Leave for oneself, unless it names another member of staff. */
export const requestLeaveSchema = lazy(() =>
  withRules(
    z.object({
      staffId: uuidSchema.optional(),
      typeId: uuidSchema,
      startsOn: date,
      endsOn: date,
      reason: text(3, 2000),
      evidenceFileId: uuidSchema.nullish(),
      coverUserId: uuidSchema.nullish(),
    }),
    ({ startsOn, endsOn }, report) => {
      // The dates are compared as text. That follows the calendar because the year comes first and
      // month and day have two digits: '2026-09-14' sorts before '2026-09-15'. A form with the day
      // first would break it. Equal dates pass as leave of one day.
      if (endsOn < startsOn) report('Leave cannot end before it starts', 'endsOn');
    },
  ),
);
/**
 * A decision is one of two answers, and the note is optional for both, so a refusal without a note
 * passes.
 */
export const decideLeaveRequestSchema = lazy(() =>
  z.object({ status: z.enum(['APPROVED', 'REFUSED']), decisionNote: upTo(1000).optional() }),
);

/**
 * One date covers all the entries, so a request holds the register of a single day, with at most
 * 500 people. The list may be empty but must be sent, as it has no default.
 */
export const staffAttendanceSchema = lazy(() =>
  z.object({
    entries: list(
      z.object({
        staffId: uuidSchema,
        status: z.enum(['PRESENT', 'ABSENT', 'LATE', 'ON_LEAVE', 'HALF_DAY', 'HOLIDAY']),
        checkInAt: instantText.nullish(),
        checkOutAt: instantText.nullish(),
        note: upTo(200).optional(),
      }),
      0,
      500,
    ),
    onDate: date,
  }),
);

// Payroll.

/** An allowance or a deduction: an amount, or a percentage of the basic salary. */
export const salaryComponentSchema = lazy(() =>
  z.object({
    name: text(1, 80),
    code: text(1, 20),
    kind: z.enum(['ALLOWANCE', 'DEDUCTION']),
    basis: z.enum(['FIXED', 'PERCENT_OF_BASIC']).default('FIXED'),
    value: pay,
    isTaxable: yesNo.default(true),
    isPensionable: yesNo.default(false),
    appliesToAll: yesNo.default(false),
    sequence: whole(0, 99).default(0),
  }),
);
/**
 * isActive exists only on updates, and on creation it would be dropped as an unknown key. It has
 * no default, so a change that leaves it out does not switch a component on or off.
 */
export const updateSalaryComponentSchema = lazy(() =>
  changes(salaryComponentSchema).extend({ isActive: yesNo.optional() }),
);

/**
 * Defaults fill in only what is absent: a pension share sent as 0 stays 0 and does not become 7 or
 * 11. Without staffIds the result holds an empty list, so callers have to decide what an empty
 * list means. A run counts as real unless dryRun is sent as true.
 */
export const runPayrollSchema = lazy(() =>
  z.object({
    periodYear: whole(1900, 2200),
    periodMonth: whole(1, 12),
    label: upTo(60).optional(),
    branchId: uuidSchema.nullish(),
    employeePensionPercent: number(0, 100).default(7),
    employerPensionPercent: number(0, 100).default(11),
    workingDays: whole(1, 31).default(22),
    staffIds: list(uuidSchema, 0, 2000).default([]),
    dryRun: yesNo.default(false),
  }),
);

/**
 * Approval needs a written reason of at least ten characters, and spaces at the ends do not count.
 */
export const approvePayrollSchema = lazy(() => z.object({ reason: text(10, 500) }));

/**
 * The time of payment may be left out and is then absent from the result, not filled with the
 * present moment. The method falls back to BANK, but the reason has no fallback.
 */
export const markPayrollPaidSchema = lazy(() =>
  z.object({
    paymentMethod: z.enum(['BANK', 'CASH', 'CHEQUE']).default('BANK'),
    paidAt: instantText.optional(),
    reason: text(10, 500),
  }),
);

/** The whole income tax schedule, and the day from which it applies. */
export const taxBandSchema = lazy(() =>
  z.object({
    bands: list(
      z.object({
        fromAmount: pay,
        upTo: pay.nullish(),
        ratePercent: number(0, 100),
        deduction: pay.default('0'),
        sequence: whole(0, 50),
      }),
      1,
      20,
    ),
    effectiveFrom: date,
  }),
);

// Reviews.

export const performanceReviewSchema = lazy(() =>
  z.object({
    staffId: uuidSchema,
    academicYearId: uuidSchema,
    periodLabel: text(1, 60),
    criteria: list(
      z.object({
        criterion: text(1, 160),
        weight: number(0, 100).default(0),
        score: number(0, 100).nullish(),
        comment: upTo(1000).optional(),
      }),
      0,
      30,
    ).default([]),
    strengths: upTo(2000).optional(),
    areasToDevelop: upTo(2000).optional(),
    goals: upTo(2000).optional(),
    reviewerComment: upTo(2000).optional(),
  }),
);
/**
 * {} is enough to acknowledge a review, as the comment is optional.
 */
export const acknowledgeReviewSchema = lazy(() => z.object({ employeeComment: upTo(2000).optional() }));

// School mailboxes.

/** What stands before the @ of a mailbox. */
export const mailboxLocalPartSchema = lazy(() =>
  text(2, 64, 'At least two characters', '64 characters at most')
    .toLowerCase()
    .regex(
      /^[a-z0-9]([a-z0-9._-]*[a-z0-9])?$/,
      'Letters, numbers, dots, hyphens and underscores, starting and ending with a letter or number',
    )
    .regex(/^(?!.*\.\.)/, 'No two dots in a row'),
);

/**
 * Only the part before the @ is taken. A full address fails, because the @ is not among the
 * permitted characters.
 */
export const createMailboxSchema = lazy(() => z.object({ localPart: mailboxLocalPartSchema }));
/**
 * The reason is trimmed first, so five spaces do not pass as one.
 */
export const suspendMailboxSchema = lazy(() => z.object({ reason: text(5, 2000) }));

/**
 * The account password only has to be there. The rules for new passwords are not applied to it,
 * since one that already exists may be shorter or simpler.
 */
export const setMailboxPasswordSchema = lazy(() =>
  withRules(
    z.object({
      accountPassword: z.string().min(1, 'Enter the password you sign in with'),
      newPassword: passwordSchema,
      confirmPassword: z.string(),
    }),
    ({ newPassword, confirmPassword }, report) => {
      // The texts are compared exactly as typed, since spaces belong to a password: 'Nine lives
      // 9!' and 'Nine lives 9! ' differ. The complaint goes to the confirmation field, and it can
      // appear beside one about an empty account password.
      if (confirmPassword !== newPassword) report('The two passwords do not match', 'confirmPassword');
    },
  ),
);
