import { wellbeing, type ClinicVisit } from '@/client/endpoints/wellbeing';
import { nameOf } from '@/ui/names';
import type { Tone } from '@/ui/tone';

/** The clinic's figures and visits and every pupil's record: their keys all begin like this. */
export const HEALTH = ['wellbeing', 'health'];

export const visitsQuery = {
  queryKey: [...HEALTH, 'visits'],
  queryFn: () => wellbeing.visits<{ items: ClinicVisit[]; unnotified: number }>(),
};

export const OUTCOMES = [
  { value: 'RETURNED_TO_CLASS', label: 'Back to class' },
  { value: 'RESTED', label: 'Rested here' },
  { value: 'SENT_HOME', label: 'Sent home' },
  { value: 'REFERRED', label: 'Referred on' },
  { value: 'ADMITTED', label: 'Admitted to hospital' },
] as const;

const TONES: Partial<Record<string, Tone>> = {
  RETURNED_TO_CLASS: 'positive',
  SENT_HOME: 'caution',
  REFERRED: 'critical',
  ADMITTED: 'critical',
};
export const outcomeTone = (outcome: string) => TONES[outcome] ?? 'neutral';

/** Whether the clinic keeps an eye on the family being told. */
export const isFollowed = ({ outcome }: ClinicVisit) => outcome === 'SENT_HOME' || outcome === 'REFERRED';

export const isUntold = (visit: ClinicVisit) => isFollowed(visit) && !visit.guardianNotified;

export const patientOf = ({ student }: ClinicVisit) => nameOf(student);
