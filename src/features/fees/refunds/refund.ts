import { finance } from '@/client/endpoints/finance';
import type { Tone } from '@/ui/tone';

/** The colour of a refund's state; its words are `humanise`. */
export const REFUND_TONE: Partial<Record<string, Tone>> = {
  REQUESTED: 'caution',
  APPROVED: 'accent',
  REJECTED: 'critical',
  PAID: 'positive',
};

/** Money that goes back to a family. */
export interface Refund {
  id: string;
  refundNumber: string;
  createdAt: string;
  student: { id?: string; name: string };
  /** The payment that it goes against. */
  payment?: { paymentNumber: string } | null;
  /** A decimal text of Birr. */
  amount: string;
  reason: string;
  status: string;
  paidAt?: string | null;
  method?: string | null;
  reference?: string | null;
  decisionNote?: string | null;
}

/** With a status, only those that have it. */
export const refundsQuery = (status = '') => ({
  queryKey: ['finance', 'refunds', status],
  queryFn: () => finance.refunds<{ items: Refund[] }>({ status }),
});
