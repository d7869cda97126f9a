import type { Tone } from '@/ui/tone';

/** The statuses of a school on the service, in the order in which pages offer them. */
export const SCHOOL_STATUSES = ['PENDING', 'PROVISIONING', 'ACTIVE', 'SUSPENDED', 'CANCELLED', 'REJECTED'];

const TONES = new Map<string, Tone>([
  ['PENDING', 'caution'],
  ['PROVISIONING', 'accent'],
  ['ACTIVE', 'positive'],
  ['SUSPENDED', 'critical'],
]);

export const schoolStatusTone = (status: string): Tone => TONES.get(status) ?? 'neutral';
