import type { AssessmentType } from '@/domain/academic';
import { humanise } from '@/ui/words';

const LABELS: Partial<Record<string, string>> = {
  MIDTERM_EXAM: 'Midterm examination',
  FINAL_EXAM: 'Final examination',
  NATIONAL_EXAM: 'National examination',
} satisfies Partial<Record<AssessmentType, string>>;

/** A kind of work as its name is written out where somebody sets it. */
export const typeLabel = (type: string) => LABELS[type] ?? humanise(type);
