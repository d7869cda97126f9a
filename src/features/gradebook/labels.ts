import type { AssessmentStatus } from '@/domain';
import type { Tone } from '@/ui/tone';

const KINDS = new Map([
  ['HOMEWORK', 'Homework'],
  ['CLASSWORK', 'Classwork'],
  ['QUIZ', 'Quiz'],
  ['TEST', 'Test'],
  ['PROJECT', 'Project'],
  ['PRESENTATION', 'Presentation'],
  ['PRACTICAL', 'Practical'],
  ['MIDTERM_EXAM', 'Midterm'],
  ['FINAL_EXAM', 'Final exam'],
  ['NATIONAL_EXAM', 'National exam'],
]);

/** The short name of a kind of work. */
export const kindOfWork = (type: string) =>
  KINDS.get(type) ?? type.charAt(0) + type.slice(1).toLowerCase().replaceAll('_', ' ');

export const WORK_STATUS = {
  DRAFT: { label: 'marks.draft', tone: 'caution' },
  GRADED: { label: 'marks.graded', tone: 'positive' },
  LOCKED: { label: 'marks.locked', tone: 'neutral' },
} as const satisfies Record<AssessmentStatus, { label: string; tone: Tone }>;

export const inOneLine = (parts: (string | false | null | undefined)[]) => parts.filter(Boolean).join(' · ');
