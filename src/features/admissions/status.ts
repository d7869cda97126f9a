import type { ApplicationStatus } from '@/client/endpoints/admissions';
import type { Tone } from '@/ui/tone';
import { humanise } from '@/ui/words';

/** The steps of an application in their order, as the office and the family see them. */
const APPLICATION_STATUS_TONES: Record<ApplicationStatus, Tone> = {
  DRAFT: 'neutral',
  SUBMITTED: 'accent',
  UNDER_REVIEW: 'accent',
  DOCUMENTS_REQUIRED: 'caution',
  INTERVIEW_SCHEDULED: 'accent',
  ACCEPTED: 'positive',
  WAITLISTED: 'caution',
  REJECTED: 'critical',
  WITHDRAWN: 'neutral',
  ENROLLED: 'positive',
};

/** The words and the tone of a status, for a `Pill`. */
export const applicationStatus = (status: ApplicationStatus): { label: string; tone: Tone } => ({
  label: humanise(status),
  tone: APPLICATION_STATUS_TONES[status] ?? 'neutral',
});

/** Those that still wait for the office's decision. */
export const DECIDABLE_STATUSES: readonly ApplicationStatus[] = [
  'SUBMITTED',
  'UNDER_REVIEW',
  'DOCUMENTS_REQUIRED',
  'INTERVIEW_SCHEDULED',
  'WAITLISTED',
];

/** Nothing more is done about these. */
export const CLOSED_STATUSES: readonly ApplicationStatus[] = ['REJECTED', 'WITHDRAWN', 'ENROLLED'];
