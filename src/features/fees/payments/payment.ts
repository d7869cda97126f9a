import { finance } from '@/client/endpoints/finance';
import type { PillProps } from '@/ui/Pill';
import type { Tone } from '@/ui/tone';

/** A payment that a family says it has made, and that nobody has checked. */
export interface QueuedPayment {
  id: string;
  /** The number that the family’s receipt will refer to. */
  paymentNumber: string;
  student: { name: string; studentNumber: string };
  /** A decimal text of Birr. */
  amount: string;
  method: string;
  bankName?: string | null;
  reference?: string | null;
  paidOn: string;
  periods: string[];
  submittedAt: string;
  receiptFileId?: string | null;
  automation?: Automation | null;
}

/** What the bank’s text messages have said of it. */
interface Automation {
  status: string;
  institution: string;
  referenceTail: string;
  reasonText?: string | null;
  bankAmount?: string | null;
  payerName?: string | null;
}

/** What waits to be checked, the oldest first. */
export const queueQuery = {
  queryKey: ['finance', 'queue'],
  queryFn: () => finance.verificationQueue<{ pending: QueuedPayment[] }>(),
};

export const PAYMENT_TONE: Partial<Record<string, Tone>> = {
  COMPLETED: 'positive',
  AWAITING_VERIFICATION: 'caution',
  PENDING: 'caution',
  REJECTED: 'critical',
  FAILED: 'critical',
};

export const AUTOMATION_BADGE: Partial<Record<string, PillProps>> = {
  PENDING: { label: 'Waiting for SMS', tone: 'accent' },
  NEEDS_REVIEW: { label: 'Needs a look', tone: 'caution' },
  AUTO_VERIFIED: { label: 'Confirmed', tone: 'positive' },
};
