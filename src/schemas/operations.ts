/*
 * Checks input for elections, clubs, stores, assets and former pupils. Where a record can be
 * edited later, the schema for the edit is derived from the creating one through changes(), which
 * lets fields be missing without filling in defaults; fixed fields are then omitted and later ones
 * added. Rules that compare two fields run in withRules and report under a field name, while other
 * limits sit on the fields themselves. A limit changed on a creating schema therefore reaches its
 * edit schema too.
 */
import {
  changes,
  date,
  email,
  instantText,
  lazy,
  list,
  meetingTime,
  number,
  text,
  upTo,
  webAddress,
  whole,
  withRules,
  yesNo,
  z,
} from './fields';
import { moneySchema } from './finance';
import { studentIdsSchema, uuidSchema } from './shared';

/**
 * Shared by elections and clubs. A missing list comes out as [], so code that reads a new record
 * needs no check for undefined.
 */
const gradeLevelIds = lazy(() => list(uuidSchema, 0, 30).default([]));

// Elections.

const election = lazy(() =>
  z.object({
    academicYearId: uuidSchema,
    title: text(3, 160),
    description: upTo(4000).optional(),
    kind: z.enum(['STUDENT_COUNCIL', 'BEST_TEACHER', 'OTHER']).default('OTHER'),
    electorate: z.enum(['STUDENTS', 'STAFF', 'EVERYONE']).default('STUDENTS'),
    gradeLevelIds,
    branchId: uuidSchema.nullish(),
    opensAt: z.iso.datetime(),
    closesAt: z.iso.datetime(),
  }),
);
/**
 * The rule wraps the plain election instead of being part of it, which leaves that object free for
 * the update schema to derive from.
 */
export const createElectionSchema = lazy(() =>
  withRules(election, ({ opensAt, closesAt }, report) => {
    // Both values are UTC strings, as offsets are refused, so comparing text compares time as long
    // as both are written with the same precision. Equal times are reported as well.
    if (closesAt <= opensAt) report('An election cannot close before it opens.', 'closesAt');
  }),
);
/**
 * Derived from the plain election, so the rule on closing time does not run here: a change may
 * bring closesAt alone, with no opening time to compare it with. A sent academicYearId is dropped.
 */
export const updateElectionSchema = lazy(() => changes(election).omit({ academicYearId: true }));

/**
 * Names the status asked for; whether an election may move there from its present one is not
 * decided by this schema.
 */
export const electionStatusSchema = lazy(() => z.object({ status: z.enum(['OPEN', 'CLOSED', 'PUBLISHED']) }));

export const electionCandidateSchema = lazy(() =>
  withRules(
    z.object({
      studentId: uuidSchema.nullish(),
      staffUserId: uuidSchema.nullish(),
      displayName: text(2, 160),
      subtitle: upTo(160).optional(),
      photoFileId: uuidSchema.nullish(),
      statement: upTo(4000).optional(),
    }),
    ({ studentId, staffUserId }, report) => {
      // Negation turns both undefined and null into true, so equal results mean both or neither.
      // Two ids give false === false and are reported, no ids give true === true and are reported,
      // and one id gives true === false and passes.
      if (!studentId === !staffUserId)
        report('A candidate is a pupil or a member of staff, not both and not neither.', 'studentId');
    },
  ),
);

/** A vote names the candidate and nobody else. */
export const castVoteSchema = lazy(() => z.object({ candidateId: uuidSchema }));

// Clubs.

export const createClubSchema = lazy(() =>
  z.object({
    name: text(1, 120),
    code: text(1, 20),
    category: z
      .enum(['ACADEMIC', 'SPORT', 'ARTS', 'SERVICE', 'TECHNOLOGY', 'LANGUAGE', 'OTHER'])
      .default('OTHER'),
    description: upTo(2000).nullish(),
    supervisorUserId: uuidSchema.nullish(),
    meetingSchedule: upTo(200).nullish(),
    meetingPlace: upTo(160).nullish(),
    capacity: whole(1, 2000).nullish(),
    gradeLevelIds,
    feePerTerm: moneySchema.default('0'),
  }),
);
/**
 * A new club has no isActive field, so sending one at creation has no effect; it can be set
 * through a change. Fields that take null keep doing so, which is how a capacity or meeting place
 * is emptied.
 */
export const updateClubSchema = lazy(() => changes(createClubSchema).extend({ isActive: yesNo.optional() }));

export const joinClubSchema = lazy(() =>
  z.object({
    studentId: uuidSchema,
    academicYearId: uuidSchema,
    role: z.enum(['MEMBER', 'PRESIDENT', 'SECRETARY', 'TREASURER', 'CAPTAIN']).default('MEMBER'),
    joinedOn: date,
  }),
);
/**
 * The role, year and joining day are given once and hold for the whole batch, so pupils with
 * different roles need separate requests. At least one id is required.
 */
export const joinClubManySchema = lazy(() =>
  joinClubSchema.omit({ studentId: true }).extend({ studentIds: studentIdsSchema(200) }),
);

/**
 * The day is required but the times are not, and either time may come without the other.
 */
export const clubActivitySchema = lazy(() =>
  z.object({
    title: text(1, 200),
    description: upTo(2000).optional(),
    kind: z.enum(['MEETING', 'COMPETITION', 'TRIP', 'PERFORMANCE', 'SERVICE', 'TRAINING']).default('MEETING'),
    heldOn: date,
    startsAt: meetingTime.optional(),
    endsAt: meetingTime.optional(),
    place: upTo(160).optional(),
    outcome: upTo(2000).optional(),
    photoFileIds: list(uuidSchema, 0, 20).default([]),
  }),
);

/**
 * An empty list passes. One entry over 500 refuses the whole list instead of cutting it short.
 */
export const clubAttendanceSchema = lazy(() =>
  z.object({
    entries: list(
      z.object({
        membershipId: uuidSchema,
        status: z.enum(['PRESENT', 'ABSENT', 'EXCUSED']),
        note: upTo(200).optional(),
      }),
      0,
      500,
    ),
  }),
);

/** All questions that a club asks; none lets pupils join without an answer. */
export const clubQuestionsSchema = lazy(() =>
  z.object({
    questions: list(
      z.object({ id: uuidSchema.optional(), prompt: text(1, 500), isRequired: yesNo.default(true) }),
      0,
      10,
    ),
  }),
);

/**
 * An empty answer passes, and so does a missing list, which becomes []. This schema does not know
 * which questions are required, so that has to be checked against the club's own questions.
 */
export const clubApplicationSchema = lazy(() =>
  z.object({
    answers: list(z.object({ questionId: uuidSchema, answer: upTo(2000) }), 0, 10).default([]),
  }),
);

export const clubDecisionSchema = lazy(() =>
  withRules(
    z.object({ decision: z.enum(['ACCEPTED', 'DECLINED']), note: upTo(1000).optional() }),
    ({ decision, note = '' }, report) => {
      // The default '' for note keeps .length from failing when no note was sent. Declining with
      // "no" is reported, as 2 is under 3; accepting needs no note.
      if (decision !== 'ACCEPTED' && note.length < 3)
        report('Say why, in a few words. The pupil is shown it.', 'note');
    },
  ),
);

// Stores and assets.

export const createInventoryItemSchema = lazy(() =>
  z.object({
    name: text(1, 160),
    sku: text(1, 40),
    category: upTo(80).optional(),
    unit: z.enum(['PIECE', 'BOX', 'PACKET', 'LITRE', 'KILOGRAM', 'REAM', 'METRE']).default('PIECE'),
    reorderLevel: whole(0, 1_000_000).default(0),
    unitCost: moneySchema.default('0'),
    storeLocation: upTo(120).optional(),
    supplier: upTo(160).optional(),
    notes: upTo(1000).optional(),
    openingQuantity: whole(0, 1_000_000).default(0),
  }),
);
/**
 * The opening quantity is omitted so that editing an item's details cannot restate its stock: {
 * openingQuantity: 5, reorderLevel: 2 } comes out as { reorderLevel: 2 }.
 */
export const updateInventoryItemSchema = lazy(() =>
  changes(createInventoryItemSchema).omit({ openingQuantity: true }).extend({ isActive: yesNo.optional() }),
);

/**
 * The quantity is 1 or more for every kind, so a negative number cannot be used to mean stock
 * going out. A reason is required even for goods coming in.
 */
export const stockMovementSchema = lazy(() =>
  z.object({
    kind: z.enum(['IN', 'OUT', 'ADJUSTMENT', 'WRITE_OFF', 'TRANSFER']),
    quantity: whole(1, 1_000_000),
    unitCost: moneySchema.optional(),
    reason: text(3, 500),
    issuedTo: upTo(160).optional(),
    reference: upTo(80).optional(),
  }),
);

/**
 * Fields marked nullish accept null as well as being left out, while the optional ones refuse
 * null. Money stays a string, which is why the default cost is '0' and not 0.
 */
export const createAssetSchema = lazy(() =>
  z.object({
    name: text(1, 160),
    category: upTo(80).optional(),
    serialNumber: upTo(80).optional(),
    make: upTo(80).optional(),
    model: upTo(80).optional(),
    purchasedOn: date.optional(),
    cost: moneySchema.default('0'),
    supplier: upTo(160).optional(),
    warrantyEndsOn: date.optional(),
    depreciationPercent: number(0, 100).default(0),
    usefulLifeYears: whole(1, 100).nullish(),
    location: upTo(160).optional(),
    assignedToUserId: uuidSchema.nullish(),
    roomId: uuidSchema.nullish(),
    condition: z.enum(['NEW', 'GOOD', 'FAIR', 'POOR', 'UNSERVICEABLE']).default('GOOD'),
    photoFileId: uuidSchema.nullish(),
    notes: upTo(2000).optional(),
  }),
);
/**
 * Status and the disposal fields exist on a change alone; sent with a new asset, they are dropped
 * as unknown keys.
 */
export const updateAssetSchema = lazy(() =>
  changes(createAssetSchema).extend({
    status: z.enum(['IN_USE', 'IN_STORE', 'UNDER_REPAIR', 'DISPOSED', 'LOST']).optional(),
    disposedOn: date.optional(),
    disposalReason: upTo(1000).optional(),
  }),
);

/**
 * A day and a description are enough to report a fault: the rest comes out as kind REPAIR, cost
 * '0' and status REPORTED.
 */
export const assetMaintenanceSchema = lazy(() =>
  z.object({
    kind: z.enum(['SERVICE', 'REPAIR', 'INSPECTION', 'UPGRADE']).default('REPAIR'),
    reportedOn: date,
    completedOn: date.optional(),
    description: text(3, 2000),
    cost: moneySchema.default('0'),
    vendor: upTo(160).optional(),
    status: z.enum(['REPORTED', 'IN_PROGRESS', 'COMPLETED', 'CANCELLED']).default('REPORTED'),
  }),
);

// Former pupils.

const graduationYear = lazy(() => whole(1900, 2200));

/**
 * Both consentToContact and willingToMentor are false unless sent, so silence is not taken as
 * agreement. The country must have exactly two characters, and 'ET' is used when none is given.
 */
export const createAlumniSchema = lazy(() =>
  z.object({
    studentId: uuidSchema.nullish(),
    firstName: text(1, 80),
    lastName: text(1, 80),
    graduationYear,
    finalGrade: upTo(20).optional(),
    email: email().optional(),
    phone: upTo(30).optional(),
    city: upTo(100).optional(),
    country: text(2, 2).default('ET'),
    university: upTo(200).optional(),
    degree: upTo(200).optional(),
    occupation: upTo(160).optional(),
    employer: upTo(200).optional(),
    linkedinUrl: webAddress(500).optional(),
    photoFileId: uuidSchema.nullish(),
    biography: upTo(5000).optional(),
    consentToContact: yesNo.default(false),
    willingToMentor: yesNo.default(false),
  }),
);
/**
 * Because changes() fills in no defaults, editing just the city does not set consentToContact back
 * to false or the country back to 'ET'.
 */
export const updateAlumniSchema = lazy(() => changes(createAlumniSchema));

/**
 * These times go through instantText, which also takes an offset such as +03:00 and keeps the text
 * as sent, unlike the times of an election.
 */
export const alumniEventSchema = lazy(() =>
  z.object({
    title: text(1, 200),
    description: upTo(5000).optional(),
    startsAt: instantText,
    endsAt: instantText.nullish(),
    place: upTo(200).optional(),
    graduationYears: list(graduationYear, 0, 80).default([]),
    capacity: whole(1, 10_000).nullish(),
  }),
);

/**
 * An id alone reads as attending with no guests.
 */
export const alumniRsvpSchema = lazy(() =>
  z.object({
    alumniId: uuidSchema,
    status: z.enum(['ATTENDING', 'NOT_ATTENDING', 'MAYBE', 'ATTENDED']).default('ATTENDING'),
    guests: whole(0, 20).default(0),
    note: upTo(500).optional(),
  }),
);

/**
 * Unlike the costs above, the amount has no default, so a donation without one is refused instead
 * of being read as '0'.
 */
export const alumniDonationSchema = lazy(() =>
  z.object({
    alumniId: uuidSchema,
    amount: moneySchema,
    purpose: upTo(200).optional(),
    method: z.enum(['CASH', 'BANK', 'MOBILE_MONEY', 'IN_KIND', 'PLEDGE']).default('BANK'),
    isPledge: yesNo.default(false),
    receivedOn: date,
    reference: upTo(80).optional(),
    isAnonymous: yesNo.default(false),
    notes: upTo(1000).optional(),
  }),
);
