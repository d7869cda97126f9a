import type { Tone } from '@/ui/tone';
import { humanise } from '@/ui/words';

/** How a pupil stands with the school, in the order in which the office asks for them. */
export const STUDENT_STATUSES: readonly { value: string; label: string; tone: Tone }[] = [
  { value: 'ACTIVE', label: 'Active', tone: 'positive' },
  { value: 'GRADUATED', label: 'Graduated', tone: 'neutral' },
  { value: 'TRANSFERRED_OUT', label: 'Transferred', tone: 'neutral' },
  { value: 'WITHDRAWN', label: 'Withdrawn', tone: 'caution' },
  { value: 'SUSPENDED', label: 'Suspended', tone: 'critical' },
];

/** The words and the tone of a status, for a `Pill`. */
export function studentStatus(status: string): { label: string; tone: Tone } {
  const { label, tone } = STUDENT_STATUSES.find(({ value }) => value === status) ?? {
    label: humanise(status),
    tone: 'neutral',
  };
  return { label, tone };
}
