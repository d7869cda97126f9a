/*
 * Checks what is sent about the library: catalogue titles, their copies, loans, borrowers'
 * requests, charges and the lending rules. A title and its copies are separate records, so most
 * details of a copy have their own schemas, which share placement and condition. Rules that weigh
 * two fields against each other run in withRules after the fields are parsed, so they see trimmed
 * texts.
 */
import { amount, changes, date, lazy, list, text, upTo, webAddress, whole, withRules, z } from './fields';
import { moneySchema } from './finance';
import { uuidSchema } from './shared';

export const LIBRARY_KINDS = [
  'BOOK',
  'TEXTBOOK',
  'REFERENCE',
  'PERIODICAL',
  'THESIS',
  'AUDIO',
  'VIDEO',
  'EBOOK',
] as const;
export const COPY_CONDITIONS = ['NEW', 'GOOD', 'FAIR', 'POOR', 'DAMAGED'] as const;

/**
 * Carries no default, so each user decides: new copies start as GOOD, while updates and returns
 * leave a missing condition undefined.
 */
const condition = lazy(() => z.enum(COPY_CONDITIONS));

// The catalogue.

export const createLibraryItemSchema = lazy(() =>
  z.object({
    title: text(1, 300),
    subtitle: upTo(300).optional(),
    author: upTo(200).optional(),
    contributors: list(text(1, 200), 0, 10).default([]),
    isbn: upTo(20).optional(),
    publisher: upTo(200).optional(),
    publishedYear: whole(1400, 2200).nullish(),
    edition: upTo(40).optional(),
    language: upTo(10).default('en'),
    pages: whole(1, 20_000).nullish(),
    kind: z.enum(LIBRARY_KINDS).default('BOOK'),
    categoryId: uuidSchema.nullish(),
    classification: upTo(40).optional(),
    subjects: list(text(1, 60), 0, 10).default([]),
    gradeLevelIds: list(uuidSchema, 0, 30).default([]),
    summary: upTo(5000).optional(),
    coverFileId: uuidSchema.nullish(),
    digitalFileId: uuidSchema.nullish(),
    digitalUrl: webAddress(2000).nullish(),
    copies: whole(0, 200).default(1),
  }),
);
/**
 * The number of copies matters only when a title is created; later ones are added with
 * addCopiesSchema. The listed fields are those that null may empty, so title, for one, cannot be.
 */
export const updateLibraryItemSchema = lazy(() =>
  changes(createLibraryItemSchema, [
    'subtitle',
    'author',
    'publisher',
    'isbn',
    'classification',
    'summary',
  ]).omit({ copies: true }),
);

/** All shelves of the library, in the order in which borrowers see them. */
export const libraryCategoriesSchema = lazy(() =>
  z.object({
    categories: list(
      z.object({ id: uuidSchema.optional(), name: text(1, 80), description: upTo(500).optional() }),
      0,
      40,
    ),
  }),
);

/** Where a copy stands. */
const placement = () => ({
  section: upTo(60).nullish(),
  shelf: upTo(40).nullish(),
  row: upTo(20).nullish(),
});

export const addCopiesSchema = lazy(() =>
  z.object({
    count: whole(1, 100),
    ...placement(),
    condition: condition.default('GOOD'),
    acquiredOn: date.optional(),
    cost: moneySchema.optional(),
  }),
);
/**
 * In the placement fields null and missing both pass and remain different values, so a shelf can
 * be emptied without touching the section.
 */
export const updateCopySchema = lazy(() =>
  z.object({
    ...placement(),
    condition: condition.optional(),
    status: z.enum(['AVAILABLE', 'ON_LOAN', 'RESERVED', 'LOST', 'WITHDRAWN', 'REPAIR']).optional(),
    barcode: upTo(60).optional(),
    notes: upTo(1000).optional(),
  }),
);

// Loans.

export const issueLoanSchema = lazy(() =>
  withRules(
    z.object({
      copyId: uuidSchema.optional(),
      accessionNumber: upTo(40).optional(),
      studentId: uuidSchema.nullish(),
      staffUserId: uuidSchema.nullish(),
      dueOn: date.optional(),
      notes: upTo(1000).optional(),
    }),
    ({ copyId, accessionNumber, studentId, staffUserId }, report) => {
      // The negations turn both values into booleans, which are equal when both are given or both
      // are missing; either is an error. An accession number of spaces has been trimmed to '' and
      // counts as missing.
      if (!copyId === !accessionNumber)
        report('Name the copy by its id or by its accession number', 'copyId');
      // The same test for the borrower. A studentId with a null staffUserId compares false with
      // true and passes.
      if (!studentId === !staffUserId)
        report('A loan belongs to a student or to a member of staff', 'studentId');
    },
  ),
);

export const returnLoanSchema = lazy(() =>
  z.object({
    condition: condition.optional(),
    outcome: z.enum(['RETURNED', 'LOST', 'DAMAGED']).default('RETURNED'),
    waiveFineReason: text(3, 500).optional(),
    notes: upTo(1000).optional(),
  }),
);
/**
 * Returning many at once offers no outcome and no waiver of a fine; those belong to
 * returnLoanSchema, one loan at a time.
 */
export const returnLoansSchema = lazy(() =>
  z.object({
    loanIds: list(uuidSchema, 1, 50, 'Choose at least one'),
    condition: condition.optional(),
    notes: upTo(1000).optional(),
  }),
);

// What borrowers ask for, and the books that they lose.

export const libraryRequestSchema = lazy(() =>
  withRules(
    z.object({ requestedFrom: date, requestedUntil: date, note: upTo(500).optional() }),
    ({ requestedFrom, requestedUntil }, report) => {
      // Both days are year-month-day strings, whose alphabetical order is also the order of the
      // calendar: '2026-09-14' sorts before '2026-09-15'. Equal days pass.
      if (requestedUntil < requestedFrom)
        report('The day you bring it back cannot be before the day you take it.', 'requestedUntil');
    },
  ),
);

export const libraryDecisionSchema = lazy(() =>
  withRules(
    z.object({ decision: z.enum(['APPROVED', 'DECLINED']), note: upTo(1000).optional() }),
    ({ decision, note = '' }, report) => {
      // The default of '' lets a missing note be measured like a short one. An approval needs no
      // note.
      if (decision !== 'APPROVED' && note.length < 3)
        report('Say why, in a few words. The borrower is shown it.', 'note');
    },
  ),
);

export const libraryLostReportSchema = lazy(() => z.object({ note: text(3, 1000) }));

/**
 * The amount is checked as text and stays a string, so '999999999.50' keeps its last zero.
 */
export const libraryChargeSchema = lazy(() =>
  z.object({
    amount: amount('Use an amount such as 350 or 350.50'),
    note: upTo(1000).optional(),
    dueOn: date.optional(),
  }),
);

/** The lending rules. Those that cost a borrower money stay as they are in a save that does not name them. */
export const libraryPolicySchema = lazy(() =>
  z.object({
    studentLoanDays: whole(1, 365).default(14),
    staffLoanDays: whole(1, 365).default(30),
    studentLoanLimit: whole(1, 50).default(3),
    staffLoanLimit: whole(1, 100).default(10),
    maxRenewals: whole(0, 10).default(2),
    finePerDay: moneySchema.optional(),
    fineCeiling: moneySchema.optional(),
    graceDays: whole(0, 60).optional(),
    reservationHoldDays: whole(1, 30).default(3),
  }),
);
