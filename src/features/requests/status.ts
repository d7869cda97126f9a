import type { Tone } from '@/ui/tone';
import { humanise } from '@/ui/words';

const TONES: Partial<Record<string, Tone>> = {
  SUBMITTED: 'caution',
  UNDER_REVIEW: 'accent',
  APPROVED: 'positive',
  RESOLVED: 'positive',
};

/** The words and the tone of a request's status, for a `Pill`. */
export const requestStatus = (status: string): { label: string; tone: Tone } => ({
  label: humanise(status),
  tone: TONES[status] ?? 'neutral',
});
