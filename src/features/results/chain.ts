import type { GradeStatus } from '@/domain/academic';
import type { Tone } from '@/ui/tone';

/** The way of a class's results from its teachers to the families. */
export const RESULT_CHAIN = [
  { status: 'DRAFT', label: 'Draft' },
  { status: 'SUBMITTED', label: 'Submitted' },
  { status: 'APPROVED', label: 'Approved' },
  { status: 'PUBLISHED', label: 'Published' },
] as const satisfies readonly { status: GradeStatus; label: string }[];

/** How far along the chain a status is. What is reopened for a correction stands at its beginning. */
const RESULT_RANK: Partial<Record<string, number>> = {
  DRAFT: 0,
  CORRECTION_PENDING: 0,
  SUBMITTED: 1,
  APPROVED: 2,
  PUBLISHED: 3,
} satisfies Record<GradeStatus, number>;

const RESULT_TONES: Partial<Record<string, Tone>> = {
  DRAFT: 'neutral',
  SUBMITTED: 'caution',
  APPROVED: 'accent',
  PUBLISHED: 'positive',
  CORRECTION_PENDING: 'critical',
} satisfies Record<GradeStatus, Tone>;

/** A status that this app doesn't know counts as a draft. */
export const rankOf = (status: string) => RESULT_RANK[status] ?? 0;

export const toneOf = (status: string): Tone => RESULT_TONES[status] ?? 'neutral';
