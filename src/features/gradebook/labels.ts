import type { AssessmentStatus } from '@/domain';
import { humanise } from '@/ui/format';
import type { Tone } from '@/ui/tone';

/** The short name of a kind of work. */
export const kindOfWork = (type: string) => (type === 'MIDTERM_EXAM' ? 'Midterm' : humanise(type));

export const WORK_STATUS = {
  DRAFT: { label: 'marks.draft', tone: 'caution' },
  GRADED: { label: 'marks.graded', tone: 'positive' },
  LOCKED: { label: 'marks.locked', tone: 'neutral' },
} as const satisfies Record<AssessmentStatus, { label: string; tone: Tone }>;

export const inOneLine = (parts: (string | false | null | undefined)[]) => parts.filter(Boolean).join(' · ');
