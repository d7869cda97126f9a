import type { StaffMember } from '@/client/endpoints/hr';
import { choicesOf } from '@/ui/lists';
import type { Tone } from '@/ui/tone';
import { humanise } from '@/ui/words';

export const STAFF_KINDS = choicesOf<string>(['TEACHING', 'ADMINISTRATIVE', 'SUPPORT', 'MANAGEMENT']);
/** The school decides which of them it takes. */
export const EMPLOYMENT_TERMS = choicesOf<string>([
  'PERMANENT',
  'CONTRACT',
  'PART_TIME',
  'TEMPORARY',
  'VOLUNTEER',
]);
export const WAYS_TO_END = choicesOf(['RESIGNED', 'TERMINATED', 'RETIRED']);

export const hasEnded = ({ status }: StaffMember) => WAYS_TO_END.some(({ value }) => value === status);

const TONES = new Map<string, Tone>([
  ['ON_LEAVE', 'caution'],
  ['SUSPENDED', 'critical'],
]);

/** Of those at work their terms say more than that they are. */
export const standingOf = ({ status, employmentType }: StaffMember) =>
  status === 'ACTIVE'
    ? { label: humanise(employmentType) }
    : { label: humanise(status), tone: TONES.get(status) };

export const nameOf = ({ person, employeeNumber }: StaffMember) => person?.fullName || employeeNumber;
