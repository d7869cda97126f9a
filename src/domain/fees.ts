/*
 * Defines the fixed vocabularies for fees, payments, discounts, refunds and the ledger. Each list
 * built with `words` is paired with a type of the same name derived from it, so one import serves
 * as value and as type. The lists hold no rules on which state may follow which.
 */
import { type ValueOf, words } from './words';

/**
 * A category added here is untaxed by default until `TAXABLE_FEE_CATEGORIES` names it too, as that
 * list is kept by hand.
 */
export const FeeCategory = words(
  'TUITION',
  'REGISTRATION',
  'TRANSPORT',
  'LIBRARY',
  'LABORATORY',
  'ICT',
  'SPORTS',
  'BOARDING',
  'EXAMINATION',
  'UNIFORM',
  'CLUB',
  'OTHER',
);
export type FeeCategory = ValueOf<typeof FeeCategory>;

/** A line of these is taxed unless it says otherwise itself. */
export const TAXABLE_FEE_CATEGORIES: readonly FeeCategory[] = [
  'TUITION',
  'REGISTRATION',
  'TRANSPORT',
  'BOARDING',
];

export const FeeFrequency = words('ONE_TIME', 'MONTHLY', 'TERM', 'SEMESTER', 'ANNUAL');
export type FeeFrequency = ValueOf<typeof FeeFrequency>;

export const FeeStructureStatus = words('DRAFT', 'ACTIVE', 'ARCHIVED');
export type FeeStructureStatus = ValueOf<typeof FeeStructureStatus>;

export const StudentInvoiceStatus = words(
  'DRAFT',
  'ISSUED',
  'PARTIALLY_PAID',
  'PAID',
  'OVERDUE',
  'WAIVED',
  'CANCELLED',
);
export type StudentInvoiceStatus = ValueOf<typeof StudentInvoiceStatus>;

/** RECEIPT_UPLOAD: the family sent in the bank’s receipt. */
export const PaymentMethod = words(
  'CASH',
  'BANK_TRANSFER',
  'CHEQUE',
  'ONLINE_GATEWAY',
  'MOBILE_MONEY',
  'RECEIPT_UPLOAD',
  'ADJUSTMENT',
);
export type PaymentMethod = ValueOf<typeof PaymentMethod>;

export const PaymentStatus = words(
  'PENDING',
  'PROCESSING',
  'AWAITING_VERIFICATION',
  'COMPLETED',
  'FAILED',
  'REJECTED',
  'REFUNDED',
  'DISPUTED',
);
export type PaymentStatus = ValueOf<typeof PaymentStatus>;

/** Who takes an online payment; MOCK only pretends to. */
export const GatewayProvider = words('CHAPA', 'TELEBIRR', 'MOCK');
export type GatewayProvider = ValueOf<typeof GatewayProvider>;

/**
 * Independent of the provider: nothing in these types rules out MOCK together with LIVE.
 */
export const GatewayMode = words('TEST', 'LIVE');
export type GatewayMode = ValueOf<typeof GatewayMode>;

export const DiscountType = words(
  'SIBLING',
  'STAFF_CHILD',
  'EARLY_PAYMENT',
  'MERIT_SCHOLARSHIP',
  'NEED_SCHOLARSHIP',
  'SPONSORSHIP',
  'OTHER',
);
export type DiscountType = ValueOf<typeof DiscountType>;

export const DiscountValueKind = words('PERCENTAGE', 'FIXED');
export type DiscountValueKind = ValueOf<typeof DiscountValueKind>;

/**
 * REQUESTED, APPROVED and REJECTED are in `RefundStatus` too, so the bare word does not tell an
 * award from a refund.
 */
export const DiscountAwardStatus = words('REQUESTED', 'APPROVED', 'REJECTED', 'REVOKED');
export type DiscountAwardStatus = ValueOf<typeof DiscountAwardStatus>;

export const RefundStatus = words('REQUESTED', 'APPROVED', 'REJECTED', 'PAID');
export type RefundStatus = ValueOf<typeof RefundStatus>;

/** What caused an entry in a student’s fee ledger. */
export const LedgerSource = words(
  'INVOICE',
  'PAYMENT',
  'DISCOUNT',
  'REFUND',
  'WAIVER',
  'CANCELLATION',
  'ADJUSTMENT',
);
export type LedgerSource = ValueOf<typeof LedgerSource>;

/**
 * Nothing here ties a `LedgerSource` to one side, so a source such as ADJUSTMENT does not by
 * itself tell DEBIT from CREDIT.
 */
export const LedgerEntryType = words('DEBIT', 'CREDIT');
export type LedgerEntryType = ValueOf<typeof LedgerEntryType>;
