/*
 * Gives each state of a summary its label and tone, and tells which states mean that its text is
 * still to come. QUEUED is one of these although it is labelled 'Waiting'.
 */
import type { SummaryStatus } from '@/client/endpoints/ai';
import type { Tone } from '@/ui/tone';

/**
 * The Record type makes a status without an entry a compile error.
 */
export const SUMMARY_STATUS: Record<SummaryStatus, { label: string; tone: Tone }> = {
  QUEUED: { label: 'Waiting', tone: 'neutral' },
  SUBMITTED: { label: 'Being written', tone: 'accent' },
  GENERATING: { label: 'Being written', tone: 'accent' },
  READY_FOR_REVIEW: { label: 'Ready to check', tone: 'accent' },
  NEEDS_ATTENTION: { label: 'Needs attention', tone: 'caution' },
  APPROVED: { label: 'Approved', tone: 'positive' },
  OUTDATED: { label: 'Results changed', tone: 'caution' },
  FAILED: { label: 'Could not write', tone: 'critical' },
  MANUAL: { label: 'Written by hand', tone: 'neutral' },
};

export const isBeingWritten = (status: SummaryStatus) =>
  status === 'QUEUED' || status === 'SUBMITTED' || status === 'GENERATING';
