/*
 * Describes what may be sent to register, approve, suspend and change a school, to set up its
 * branches, and to send tickets, announcements and settings. Field rules come from the two
 * imported modules, and each schema is handed to lazy as a function. Larger schemas are built from
 * smaller ones: the setup wizard takes in the branding and new-branch schemas, and the branch
 * update is derived from the creation schema, so a limit changed in one place moves in the others
 * too. Defaults belong to creation and must not reach the updates.
 */
import {
  changes,
  CLOCK_TIME,
  code,
  instant,
  lazy,
  list,
  text,
  upTo,
  webAddress,
  whole,
  yesNo,
  z,
} from './fields';
import {
  emailSchema,
  ETHIOPIAN_REGIONS,
  ethiopianPhoneSchema,
  hexColorSchema,
  personNameSchema,
  reasonSchema,
  slugSchema,
} from './shared';

/**
 * No field has a default, so a registration that leaves one out is refused. The literal true turns
 * away false as well as a missing answer, with the same message. Counts must be numbers: 120
 * passes, '120' does not.
 */
export const registerSchoolSchema = lazy(() =>
  z.object({
    schoolName: text(3, 200, 'Enter the school name'),
    schoolType: z.enum(['PRIVATE', 'PUBLIC', 'INTERNATIONAL', 'RELIGIOUS', 'NGO']),
    desiredSlug: slugSchema,
    contactName: personNameSchema,
    contactEmail: emailSchema,
    contactPhone: ethiopianPhoneSchema,
    approximateStudents: whole(1, 100_000),
    branchCount: whole(1, 100),
    city: text(2, 100),
    region: z.enum(ETHIOPIAN_REGIONS),
    acceptedTerms: z.literal(true, 'You must accept the terms of service to continue'),
  }),
);

/**
 * The note may be left out, but an object is still needed: {} passes and undefined does not.
 */
export const approveSchoolSchema = lazy(() => z.object({ notes: upTo(1000).optional() }));

/**
 * The reason has no default, so a suspension cannot pass without one of 10 to 1,000 characters. An
 * absent severity becomes TEMPORARY, so PERMANENT has to be asked for by name.
 */
export const suspendSchoolSchema = lazy(() =>
  z.object({
    reason: reasonSchema,
    severity: z.enum(['TEMPORARY', 'PERMANENT']).default('TEMPORARY'),
    notifySchool: yesNo.default(true),
  }),
);

/**
 * A field left out stays out of the result, which lets the caller tell "not sent" from a new
 * value. A name that is sent still needs three characters, while the legal name has no minimum.
 * Keys that are not listed, such as a slug, are dropped without a complaint.
 */
export const updateSchoolSchema = lazy(() =>
  changes(
    z.object({
      name: text(3, 200),
      legalName: upTo(200),
      contactName: personNameSchema,
      contactEmail: emailSchema,
      contactPhone: ethiopianPhoneSchema,
      address: upTo(500),
      city: upTo(100),
      region: z.enum(ETHIOPIAN_REGIONS),
    }),
  ),
);

/**
 * Also read as the branding part of the wizard's first step, so a limit changed here applies there
 * too. Colours take 3, 6 or 8 hex digits after the #.
 */
export const brandingSchema = lazy(() =>
  changes(
    z.object({
      logoUrl: webAddress(),
      logoLightUrl: webAddress(),
      faviconUrl: webAddress(),
      loginImageUrl: webAddress(),
      primaryColor: hexColorSchema,
      secondaryColor: hexColorSchema,
      accentColor: hexColorSchema,
      tagline: upTo(200),
    }),
  ),
);

/**
 * Nothing is trimmed before the pattern is tried, so ' 07:30' is refused although '07:30' would
 * fit. '24:00' is refused as well.
 */
const openingHour = lazy(() => z.string().regex(CLOCK_TIME, 'Use HH:MM'));

/**
 * The code is put in capitals before the pattern sees it: 'main-1' becomes 'MAIN-1' and passes,
 * while 'main 1' keeps its space and fails. The pattern ends in * and so accepts an empty text,
 * which leaves a code that is too short to the length rule alone. The third step of the wizard
 * reads its branches with this schema, so a new required field would be required there too.
 */
export const createBranchSchema = lazy(() =>
  z.object({
    name: text(2, 200),
    code: code(2, 20).regex(/^[A-Z0-9-]*$/, 'Use capital letters, numbers and hyphens'),
    branchType: z.enum(['HEADQUARTERS', 'MAIN_CAMPUS', 'SATELLITE_CAMPUS', 'ANNEX']).default('MAIN_CAMPUS'),
    isHeadquarters: yesNo.default(false),
    address: upTo(500).optional(),
    city: upTo(100).optional(),
    region: z.enum(ETHIOPIAN_REGIONS).optional(),
    subCity: upTo(100).optional(),
    woreda: upTo(50).optional(),
    phone: ethiopianPhoneSchema.optional(),
    email: emailSchema.optional(),
    operatingModel: z.enum(['AUTONOMOUS', 'SEMI_AUTONOMOUS', 'CENTRALIZED']).default('SEMI_AUTONOMOUS'),
    capacity: whole(1, 50_000).optional(),
    facilityType: z.enum(['OWNED', 'RENTED', 'LEASED', 'DONATED']).optional(),
    openingTime: openingHour.optional(),
    closingTime: openingHour.optional(),
  }),
);
/**
 * The defaults of creation must not apply here. Otherwise sending only a new name would also set
 * operatingModel back to SEMI_AUTONOMOUS and branchType to MAIN_CAMPUS.
 */
export const updateBranchSchema = lazy(() => changes(createBranchSchema));

/** One step of the setup wizard, told apart by its number. */
export const onboardingStepSchema = lazy(() =>
  z.discriminatedUnion('step', [
    z.object({ step: z.literal(1), branding: brandingSchema }),
    z.object({
      step: z.literal(2),
      academic: z.object({
        termStructure: z.enum(['SEMESTER', 'TRIMESTER', 'QUARTER']),
        curriculumFramework: z.enum([
          'ETHIOPIAN_MOE_2025',
          'ETHIOPIAN_LEGACY',
          'CAMBRIDGE',
          'IB',
          'AMERICAN',
          'CUSTOM',
        ]),
        academicYearStartsOn: instant,
        academicYearEndsOn: instant,
        gradingScaleTemplate: z.enum(['MOE_STANDARD', 'SIMPLE_FIVE_POINT', 'CUSTOM']),
      }),
    }),
    z.object({ step: z.literal(3), branches: z.array(createBranchSchema).min(1) }),
    z.object({
      step: z.literal(4),
      users: z.array(
        z.object({
          email: emailSchema,
          firstName: personNameSchema,
          lastName: personNameSchema,
          role: z.string(),
          branchCode: z.string().optional(),
        }),
      ),
    }),
    z.object({
      step: z.literal(5),
      import: z.object({
        studentsFileId: z.string().optional(),
        teachersFileId: z.string().optional(),
        columnMapping: z.record(z.string(), z.string()).optional(),
      }),
    }),
    z.object({ step: z.literal(6), confirm: z.literal(true) }),
  ]),
);

/**
 * Lengths are counted after trimming, so spaces cannot fill a description up to 20 characters.
 * Without attachments the result holds an empty list, which callers can go through without a
 * check. A bad address is reported by its position, as in attachments.1.
 */
export const createSupportTicketSchema = lazy(() =>
  z.object({
    category: z.enum(['BUG', 'FEATURE_REQUEST', 'ACCOUNT', 'TECHNICAL', 'OTHER']),
    priority: z.enum(['LOW', 'MEDIUM', 'HIGH', 'CRITICAL']).default('MEDIUM'),
    subject: text(5, 250, 'Give the ticket a subject'),
    description: text(20, 10_000, 'Describe the problem in at least 20 characters'),
    attachments: list(webAddress(), 0, 10).default([]),
  }),
);

/** An announcement of the service to its schools. */
export const createAnnouncementSchema = lazy(() =>
  z.object({
    type: z.enum(['MAINTENANCE', 'FEATURE', 'SECURITY', 'POLICY']),
    priority: z.enum(['LOW', 'NORMAL', 'HIGH', 'CRITICAL']).default('NORMAL'),
    title: text(5, 250),
    body: text(10, 20_000),
    audience: z.enum(['ALL', 'REGION', 'SCHOOL']).default('ALL'),
    audienceMeta: z.record(z.string(), z.unknown()).default({}),
    channels: z
      .array(z.enum(['IN_APP', 'EMAIL', 'SMS']))
      .min(1)
      .default(['IN_APP']),
    publishAt: instant,
    expiresAt: instant.optional(),
  }),
);

/**
 * Any kind of value passes, because its proper type depends on the key, which this schema does not
 * look at. Whoever stores the setting has to judge the value.
 */
export const updateSettingSchema = lazy(() =>
  z.object({ key: text(1, 120), value: z.unknown().optional(), overrideReason: text(10, 1000).optional() }),
);

/**
 * A requested value of null is kept, and one that was not sent stays absent, so the two can be
 * told apart. The justification is required, unlike the overrideReason of a setting.
 */
export const requestGovernanceExceptionSchema = lazy(() =>
  z.object({
    settingKey: text(1, 120),
    requestedValue: z.unknown().optional(),
    justification: text(20, 2000, 'Explain the request in at least 20 characters'),
    expiresAt: instant.optional(),
  }),
);
