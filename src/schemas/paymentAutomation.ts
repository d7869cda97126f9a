/**
 * Payments that book themselves: a phone of the school passes on the bank's text messages, templates read
 * them, and each is matched with the receipts that families send in.
 */
import {
  id,
  instantText,
  lazy,
  list,
  matching,
  numberFromText,
  text,
  untrimmed,
  upTo,
  whole,
  withRules,
  yesNo,
  z,
} from './fields';

/** What a family's receipt adds for the matching: the bank or wallet that the family paid into. */
export const automatedReceiptFields = { institutionId: lazy(() => id.optional()) };

/** An identifier picked from a list; the message says what to pick. */
const choice = (message: string) => z.string().uuid(message);
const institutionChoice = lazy(() => choice('Choose the bank or wallet'));

/** The owner proves who they are before the settings change. */
export const stepUpSchema = lazy(() =>
  z.object({
    password: untrimmed(1, 200, 'Enter your password'),
    code: text(6, 20, 'Enter the code from your authenticator app'),
  }),
);

export const automationToggleSchema = lazy(() => z.object({ enabled: yesNo }));

/** How closely a message has to agree with a receipt. */
export const automationRulesSchema = lazy(() =>
  z.object({
    amountTolerance: matching(/^\d{1,8}(\.\d{1,2})?$/, 'Write an amount in birr, like 50 or 12.50'),
    requireNameMatch: yesNo,
    maxTxAgeDays: numberFromText(z.int().min(1, 'At least one day').max(365, 'At most a year')),
    pendingWaitHours: numberFromText(z.int().min(1, 'At least an hour').max(168, 'At most a week')),
    requireReceiptPhoto: yesNo,
  }),
);

export const receivingAccountSchema = lazy(() =>
  z.object({
    institutionId: institutionChoice,
    accountNumber: z
      .string()
      .overwrite(typed => typed.replace(/[\s-]/g, ''))
      .regex(/^\+?\d{4,30}$/, 'Write the account or wallet number in digits'),
    accountName: text(2, 160, 'Write the name on the account'),
  }),
);
export const receivingAccountUpdateSchema = lazy(() => z.object({ isActive: yesNo }));

export const pairDeviceRequestSchema = lazy(() =>
  z.object({
    label: text(2, 80, 'Name the phone, like "Finance office phone"'),
    phoneNumber: z
      .preprocess(
        (sent: string | undefined) => (typeof sent === 'string' && !sent.trim() ? undefined : sent),
        upTo(20)
          .regex(/^\+?[\d\s]+$/, 'Digits only')
          .optional(),
      )
      .optional(),
  }),
);

export const linkTransactionSchema = lazy(() =>
  z.object({ paymentId: choice('Choose the receipt this money pays'), note: upTo(1000).optional() }),
);
export const voidTransactionSchema = lazy(() =>
  z.object({ reason: text(5, 500, 'Say why this is not a family’s payment') }),
);
export const testMatchSchema = lazy(() =>
  z.object({ institutionId: institutionChoice, reference: text(4, 60, 'Enter the transaction id') }),
);

// What the forwarding phone sends.

export const devicePairSchema = lazy(() =>
  z.object({
    code: text(20, 100),
    appVersion: upTo(32).optional(),
    deviceModel: upTo(80).optional(),
  }),
);

export const deviceHeartbeatSchema = lazy(() =>
  z.object({
    appVersion: upTo(32).optional(),
    batteryPercent: whole(0, 100).optional(),
    charging: yesNo.optional(),
    queueSize: whole(0, 1_000_000).optional(),
  }),
);

/** A text message as it arrived. Nothing is trimmed: templates count its characters. */
const message = lazy(() => untrimmed(1, 1600));

export const deviceIngestSchema = lazy(() =>
  z.object({
    messages: list(
      z.object({ localId: text(1, 64), sender: text(1, 40), body: message, receivedAt: instantText }),
      1,
      50,
    ),
  }),
);

// What the operators of the service set up.

export const institutionSchema = lazy(() =>
  z.object({
    code: z
      .string()
      .trim()
      .toUpperCase()
      .regex(/^[A-Z0-9_]{2,24}$/, 'Capital letters, digits and _ only'),
    name: text(2, 120),
    kind: z.enum(['BANK', 'WALLET']),
    senderIds: list(text(1, 40), 0, 20),
    isActive: yesNo,
  }),
);

const pattern = lazy(() => untrimmed(1, 500));

/** How one value is found in a message. */
const fieldRule = lazy(() =>
  z.object({
    regex: pattern,
    group: whole(0, 20).optional(),
    optional: yesNo.optional(),
    format: untrimmed(0, 40).optional(),
  }),
);

/** A message with the values that a template must read from it. */
const samples = lazy(() =>
  list(
    z.object({
      body: message,
      expect: z
        .object({
          reference: untrimmed(0, 60).optional(),
          amount: untrimmed(0, 20).optional(),
          payerName: untrimmed(0, 160).optional(),
          accountLast4: untrimmed(0, 4).optional(),
        })
        .default({}),
    }),
    0,
    30,
  ),
);

/** How one kind of message of one bank is read. */
export const smsTemplateSchema = lazy(() =>
  z.object({
    institutionId: id,
    language: z.enum(['en', 'am']),
    messageType: z.enum(['CREDIT', 'DEBIT', 'REVERSAL', 'OTHER']),
    matchPattern: pattern,
    fieldRules: z.object({
      reference: fieldRule,
      amount: fieldRule,
      payerName: fieldRule.optional(),
      accountLast4: fieldRule.optional(),
      transactionTime: fieldRule.optional(),
    }),
    samples,
  }),
);
export const smsTemplateStatusSchema = lazy(() =>
  z.object({ status: z.enum(['DRAFT', 'TESTING', 'ACTIVE', 'RETIRED']) }),
);
export const templateTrySchema = lazy(() =>
  smsTemplateSchema.omit({ institutionId: true, samples: true }).extend({ body: message }),
);

/** Where a value stands in a message. */
const mark = lazy(() =>
  withRules(z.object({ start: whole(0, 1600), end: whole(1, 1600) }), ({ start, end }, report) => {
    if (end <= start) report('A mark must cover at least one character.');
  }),
);

/** Asks for a template made from a message in which somebody marked the values. */
export const templateBuildSchema = lazy(() =>
  z.object({
    body: message,
    marks: z.object({
      reference: mark.optional(),
      amount: mark.optional(),
      payerName: mark.optional(),
      accountLast4: mark.optional(),
      transactionTime: mark.optional(),
    }),
    others: samples.default([]),
  }),
);
