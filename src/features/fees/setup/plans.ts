import { amountIn, isAmount } from '@/ui/figure';

export const PAYMENT_PLANS = [
  { value: 'SEMESTER', label: 'Per semester', period: 'semester', aYear: 2 },
  { value: 'MONTHLY', label: 'Monthly', period: 'month', aYear: 10 },
  { value: 'QUARTERLY', label: 'Per quarter', period: 'quarter', aYear: 4 },
  { value: 'ANNUAL', label: 'Once a year', period: 'year', aYear: 1 },
] as const;

export type PaymentPlan = (typeof PAYMENT_PLANS)[number]['value'];

export const planOf = (value: PaymentPlan) => PAYMENT_PLANS.find(plan => plan.value === value)!;

/** What one year group pays in the open academic year. */
export interface FeeSetupRow {
  gradeLevel: { id: string; name: string };
  students: number;
  paymentPlan: PaymentPlan | null;
  /** Decimal texts of Birr. */
  amountPerPeriod: string | null;
  yearTotal: string | null;
  /** It has a price list in place of a plan. */
  itemised: boolean;
  /** Invoices that it has already got this year. */
  invoiceCount: number;
}

/** An amount in Birr as people type it, above nothing; none for anything else. */
export function typedAmount(text: string): string | undefined {
  const amount = amountIn(text);
  return isAmount(amount) && Number(amount) > 0 ? amount : undefined;
}
