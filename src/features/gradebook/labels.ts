import type { AssessmentStatus } from '@/domain';
import type { Tone } from '@/ui/tone';
import { humanise } from '@/ui/words';

/** The short name of a kind of work. */
export const kindOfWork = (type: string) => (type === 'MIDTERM_EXAM' ? 'Midterm' : humanise(type));

type StatusLook = { label: 'marks.draft' | 'marks.graded' | 'marks.locked'; tone: Tone };

/** None for a status that this app doesn't know yet. */
export const WORK_STATUS: Partial<Record<string, StatusLook>> = {
  DRAFT: { label: 'marks.draft', tone: 'caution' },
  GRADED: { label: 'marks.graded', tone: 'positive' },
  LOCKED: { label: 'marks.locked', tone: 'neutral' },
} satisfies Record<AssessmentStatus, StatusLook>;
