/*
 * Holds the wording and colours for ID card audiences, statuses, applications and dates, so that
 * screens need not choose their own.
 */
import type { IdCardApplication, IdCardStatus } from '@/client/endpoints/idCards';
import { formatDateShort } from '@/ui/dates';
import type { Tone } from '@/ui/tone';

export const AUDIENCES = [
  { value: 'STUDENT', label: 'Students' },
  { value: 'STAFF', label: 'Staff' },
] as const;

/**
 * The Record type makes a new status without a tone a compile error.
 */
export const STATUS_TONES: Record<IdCardStatus, Tone> = {
  PENDING: 'caution',
  PRINTED: 'accent',
  READY: 'positive',
  DELIVERED: 'neutral',
  LOST: 'critical',
  RENEWED: 'neutral',
};

const REASONS: Partial<Record<string, string>> = { LOST: 'Lost', STOLEN: 'Stolen', DAMAGED: 'Damaged' };
/**
 * A reason without a label here is shown just as it came.
 */
export const reasonOf = ({ reason }: IdCardApplication) => REASONS[reason] ?? reason;

export const APPLIED_BY = {
  SELF: 'by the holder',
  GUARDIAN: 'by a parent',
  OFFICE: 'by the office',
} as const;

/** "5 Mar" */
export const shortDay = (moment: string) => formatDateShort(moment).replace(/ \d{4}$/, '');
