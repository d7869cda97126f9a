/*
 * Describes the input accepted for price lists, invoices, payments, refunds and one-off charges,
 * and fills in the defaults. The schemas are put together from shared field helpers, and amounts
 * stay text after parsing. Checks that compare several fields are added by withRules, whose
 * callback gets the body and reports a message against one named field. The update schemas are
 * derived from the create ones through changes, which leaves absent keys absent instead of filling
 * in their defaults, so a partial change does not reset the rest.
 */
import { FeeCategory, FeeFrequency, FeeStructureStatus, PaymentMethod } from '@/domain/fees';
import {
  amount,
  changes,
  date,
  id,
  lazy,
  list,
  number,
  numberFromText,
  type Report,
  text,
  upTo,
  whole,
  withRules,
  yesNo,
  z,
} from './fields';
import { automatedReceiptFields } from './paymentAutomation';

/**
 * Taken from the domain enums, as are the schemas below, so a value added there reaches both the
 * list and the check.
 */
export const FEE_CATEGORIES = Object.values(FeeCategory);
export const FEE_FREQUENCIES = Object.values(FeeFrequency);
export const PAYMENT_METHODS = Object.values(PaymentMethod);
/**
 * Kept as literals so that z.enum can check against them and infer the exact union. The charge
 * schema takes its default, OTHER, from this list.
 */
export const FEE_CHARGE_CATEGORIES = [
  'EVENT',
  'UNIFORM',
  'SPORT',
  'TRIP',
  'MATERIALS',
  'EXAM',
  'OTHER',
] as const;
/**
 * Each value except SCHOOL needs an entry in AUDIENCE_LISTS; without one, the lookup in
 * audienceNamesSomebody does not compile.
 */
export const FEE_CHARGE_AUDIENCES = ['SCHOOL', 'GRADE_LEVELS', 'SECTIONS', 'STUDENTS'] as const;

export const feeCategorySchema = lazy(() => z.enum(FeeCategory));
export const feeFrequencySchema = lazy(() => z.enum(FeeFrequency));
export const paymentMethodSchema = lazy(() => z.enum(PaymentMethod));

/**
 * The parsed value is trimmed text, not a number: ' 1250.5 ' becomes '1250.5'. Zero passes here,
 * so a schema that needs more than zero has to add that itself, as charge does.
 */
export const moneySchema = lazy(() => amount('Use an amount such as 1250 or 1250.50'));

/** One line of a price list. */
export const feeItemSchema = lazy(() =>
  z.object({
    id: id.optional(),
    category: feeCategorySchema,
    name: text(2, 120),
    amount: moneySchema,
    frequency: feeFrequencySchema.default('TERM'),
    dueDate: date.optional(),
    isOptional: yesNo.default(false),
    taxable: yesNo.optional(),
  }),
);

/**
 * Creating a price list and the quick setup both fall back to SEMESTER. In an update the default
 * must stay out: a plan that was always present would switch off the check on instalment dates.
 */
const paymentPlan = lazy(() => z.enum(['MONTHLY', 'QUARTERLY', 'SEMESTER', 'ANNUAL']).default('SEMESTER'));

/** What the children of one year group pay in one academic year. */
export const createFeeStructureSchema = lazy(() =>
  z.object({
    academicYearId: id,
    gradeLevelId: id,
    branchId: id.nullish(),
    name: text(2, 120),
    description: upTo(2000).optional(),
    taxPercent: number(0, 100).default(0),
    currency: text(3, 3).default('ETB'),
    instalmentCount: z.literal([1, 2, 4]).default(1),
    instalmentOffsetDays: list(whole(0, 400), 0, 10).default([]),
    paymentPlan,
    items: z.array(feeItemSchema).min(1, 'A price list with no fees on it is not a price list'),
  }),
);
/**
 * The year and the year group cannot be changed, so both keys are taken out and are dropped if
 * sent. The fees may be left out altogether, but a list that is sent replaces the create rule with
 * its own minimum of one.
 */
export const updateFeeStructureSchema = lazy(() =>
  withRules(
    changes(createFeeStructureSchema)
      .omit({ academicYearId: true, gradeLevelId: true })
      .extend({ items: z.array(feeItemSchema).min(1).optional() }),
    ({ instalmentOffsetDays: days, instalmentCount = 1, paymentPlan: plan }, report) => {
      // A count that is left out is read as 1, so new dates must come with their count: [0, 90]
      // alone is 2 against 1 and is refused, while with instalmentCount 2 it passes. An empty or
      // absent list passes, and so does any list sent along with a payment plan.
      if (days?.length && days.length !== instalmentCount && !plan)
        report(
          'Give a date for every instalment, or none and they will be spread evenly.',
          'instalmentOffsetDays',
        );
    },
  ),
);

export const feeStructureStatusSchema = lazy(() => z.object({ status: z.enum(FeeStructureStatus) }));

/** The same amount in every period, for several year groups at once. */
export const feeSetupSchema = lazy(() =>
  z.object({
    academicYearId: id,
    gradeLevelIds: list(id, 1, 40, 'Choose at least one year group'),
    paymentPlan,
    amountPerPeriod: moneySchema,
  }),
);

export const generateInvoicesSchema = lazy(() =>
  withRules(
    z.object({
      academicYearId: id,
      termId: id,
      gradeLevelId: id.optional(),
      sectionId: id.optional(),
      studentIds: list(id, 0, 2000).optional(),
      issueDate: date,
      dueDate: date,
      notes: upTo(1000).optional(),
      dryRun: yesNo.default(false),
      issue: yesNo.default(true),
    }),
    ({ issueDate, dueDate }, report) => {
      // Dates are YYYY-MM-DD text, for which text order is calendar order: '2026-09-14' <
      // '2026-09-15'. Equal dates pass.
      if (dueDate < issueDate) report('An invoice cannot fall due before it is issued', 'dueDate');
    },
  ),
);

export const issueInvoiceSchema = lazy(() => z.object({ notify: yesNo.default(true) }));
/**
 * Spreads the shape of the single-invoice schema, so notify and its default of true stay the same
 * for one invoice and for many.
 */
export const issueInvoicesSchema = lazy(() =>
  z.object({ ids: list(id, 1, 500), ...issueInvoiceSchema.shape }),
);

export const settleInvoiceSchema = lazy(() =>
  z.object({
    action: z.enum(['WAIVE', 'CANCEL']),
    reason: text(10, 1000, 'Say why this bill is not being collected'),
  }),
);

/** Reminds of overdue invoices. */
export const reminderSchema = lazy(() =>
  z.object({
    academicYearId: id.optional(),
    termId: id.optional(),
    minDaysOverdue: numberFromText(whole(0, 365)).default(1),
    dryRun: yesNo.default(false),
    invoiceIds: list(id, 1, 500).optional(),
  }),
);

export const remindFamiliesSchema = lazy(() =>
  z.object({ studentIds: list(id, 1, 1000, 'Choose who to remind'), note: upTo(500).optional() }),
);

/**
 * The paging keys shared by the invoice and payment queries. The limit goes through numberFromText
 * because query values arrive as text; it runs from 1 to 100 and is 25 when left out.
 */
const cursorPage = () => ({ cursor: id.optional(), limit: numberFromText(whole(1, 100)).default(25) });

export const invoiceQuerySchema = lazy(() =>
  z.object({
    studentId: id.optional(),
    academicYearId: id.optional(),
    termId: id.optional(),
    gradeLevelId: id.optional(),
    sectionId: id.optional(),
    status: upTo(20).optional(),
    search: upTo(120).optional(),
    ...cursorPage(),
  }),
);

/** A payment taken at the office. What it comes to follows from the periods that it pays. */
export const recordPaymentSchema = lazy(() =>
  z.object({
    studentId: id,
    method: paymentMethodSchema,
    paidOn: date,
    reference: upTo(120).optional(),
    bankName: upTo(120).optional(),
    bankBranch: upTo(120).optional(),
    accountNumber: upTo(60).optional(),
    payerName: upTo(160).optional(),
    note: upTo(1000).optional(),
    instalmentIds: list(id, 1, 20, 'Choose the period being paid for'),
  }),
);

/** A family says that it has paid; the office checks it. */
export const submitReceiptSchema = lazy(() =>
  z.object({
    studentId: id,
    instalmentIds: list(id, 1, 20, 'Choose the period you are paying for'),
    method: z.enum(['BANK_TRANSFER', 'CHEQUE', 'MOBILE_MONEY', 'CASH']),
    paidOn: date,
    reference: text(2, 120, 'The bank reference is what makes this checkable'),
    bankName: upTo(120).optional(),
    receiptFileId: id.optional(),
    ...automatedReceiptFields,
    note: upTo(1000).optional(),
  }),
);

export const verifyPaymentSchema = lazy(() =>
  z.object({ decision: z.enum(['APPROVE', 'REJECT']), note: upTo(1000).optional() }),
);

export const paymentQuerySchema = lazy(() =>
  z.object({
    studentId: id.optional(),
    status: upTo(24).optional(),
    method: upTo(20).optional(),
    from: date.optional(),
    to: date.optional(),
    ...cursorPage(),
  }),
);

export const requestRefundSchema = lazy(() =>
  z.object({
    studentId: id,
    paymentId: id.optional(),
    amount: moneySchema,
    reason: text(10, 1000, 'Say why money is going back'),
  }),
);

export const decideRefundSchema = lazy(() =>
  z.object({
    decision: z.enum(['APPROVE', 'REJECT', 'MARK_PAID']),
    note: upTo(1000).optional(),
    method: paymentMethodSchema.optional(),
    reference: upTo(120).optional(),
  }),
);

export const financeReportQuerySchema = lazy(() =>
  z.object({
    academicYearId: id.optional(),
    termId: id.optional(),
    branchId: id.optional(),
    from: date.optional(),
    to: date.optional(),
  }),
);

/** A payment beside the fees, such as a trip, billed to some or all children. */
const charge = lazy(() =>
  z.object({
    academicYearId: id,
    name: text(2, 120),
    description: upTo(2000).nullish(),
    category: z.enum(FEE_CHARGE_CATEGORIES).default('OTHER'),
    amount: moneySchema.refine(amount => Number(amount) > 0, 'The amount must be more than zero'),
    dueDate: date,
    audience: z.enum(FEE_CHARGE_AUDIENCES).default('SCHOOL'),
    gradeLevelIds: list(id, 0, 50).default([]),
    sectionIds: list(id, 0, 300).default([]),
    studentIds: list(id, 0, 3000).default([]),
  }),
);

/**
 * For each audience that needs naming, the field that must hold somebody and the message if it
 * does not. SCHOOL has no entry because it needs no list.
 */
const AUDIENCE_LISTS = {
  GRADE_LEVELS: ['gradeLevelIds', 'Choose at least one grade'],
  SECTIONS: ['sectionIds', 'Choose at least one class'],
  STUDENTS: ['studentIds', 'Choose at least one student'],
} as const;

/**
 * All keys are optional because the same rule runs on whole charges and on partial changes.
 */
interface Audience {
  audience?: (typeof FEE_CHARGE_AUDIENCES)[number];
  gradeLevelIds?: string[];
  sectionIds?: string[];
  studentIds?: string[];
}

/**
 * Looks only at the list that belongs to the chosen audience; entries in the other lists neither
 * help nor cause a refusal. With audience STUDENTS and only sectionIds filled, the report lands on
 * studentIds.
 */
function audienceNamesSomebody(body: Audience, report: Report) {
  // A change without an audience has nothing to check, so { sectionIds: [] } passes. This return
  // also removes SCHOOL from the type, which the lookup below relies on.
  if (!body.audience || body.audience === 'SCHOOL') return;
  const [chosen, message] = AUDIENCE_LISTS[body.audience];
  // An absent list and an empty one are refused alike, so a change to SECTIONS must send its
  // sections in the same body.
  if (!body[chosen]?.length) report(message, chosen);
}

export const feeChargeAudienceSchema = lazy(() => withRules(charge, audienceNamesSomebody));
/**
 * Adds send before the rule is applied, since the rule wraps a finished object. It is false unless
 * asked for.
 */
export const createFeeChargeSchema = lazy(() =>
  withRules(charge.extend({ send: yesNo.default(false) }), audienceNamesSomebody),
);
/**
 * Because changes leaves out the defaults, a missing audience stays missing instead of turning
 * into SCHOOL.
 */
export const updateFeeChargeSchema = lazy(() => withRules(changes(charge), audienceNamesSomebody));

export const cancelFeeChargeSchema = lazy(() => z.object({ reason: text(3, 500) }));
export const remindFeeChargeSchema = lazy(() => z.object({ note: upTo(500).optional() }));

export const feeChargeQuerySchema = lazy(() =>
  z.object({
    academicYearId: id.optional(),
    status: z.enum(['DRAFT', 'SENT', 'CANCELLED']).optional(),
  }),
);
