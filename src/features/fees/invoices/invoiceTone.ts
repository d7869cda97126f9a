import type { Tone } from '@/ui/tone';

/** The colour of an invoice's status; its words are `invoiceStatusLabel`. Any other status stays neutral. */
export const INVOICE_TONE: Partial<Record<string, Tone>> = {
  ISSUED: 'accent',
  PARTIALLY_PAID: 'caution',
  OVERDUE: 'critical',
  PAID: 'positive',
};
