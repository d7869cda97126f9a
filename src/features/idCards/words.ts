import type { IdCardApplication, IdCardStatus } from '@/client/endpoints/idCards';
import type { Tone } from '@/ui/tone';

export const STATUS_TONES: Record<IdCardStatus, Tone> = {
  PENDING: 'caution',
  PRINTED: 'accent',
  READY: 'positive',
  DELIVERED: 'neutral',
  LOST: 'critical',
  RENEWED: 'neutral',
};

const REASONS: Partial<Record<string, string>> = { LOST: 'Lost', STOLEN: 'Stolen', DAMAGED: 'Damaged' };
export const reasonOf = ({ reason }: IdCardApplication) => REASONS[reason] ?? reason;

export const APPLIED_BY = {
  SELF: 'by the holder',
  GUARDIAN: 'by a parent',
  OFFICE: 'by the office',
} as const;

/** "5 Mar". A day without a time is the same day everywhere. */
export function shortDay(moment: string): string {
  const date = new Date(moment.length === 10 ? `${moment}T12:00` : moment);
  return date.toLocaleDateString('en-GB', { day: 'numeric', month: 'short' });
}

/** What there is of several facts, in one line. */
export const facts = (...parts: readonly (string | false | null | undefined)[]) =>
  parts.filter(Boolean).join(' · ');
