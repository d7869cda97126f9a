import type { AssessmentType } from '@/domain/academic';
import { round2 } from '@/domain/calculations';

/** How a teacher counts the kinds of work in a year group; the shares come to 100. */
export interface WeightingScheme {
  id: string;
  gradeLevel: { id: string; name: string };
  components: { type: AssessmentType; weight: number | string }[];
  note: string | null;
  updatedAt: string;
}

export interface WeightLine {
  type: AssessmentType;
  /** As typed. */
  weight: string;
}

export interface WeightingDraft {
  lines: WeightLine[];
  note: string;
}

export const draftOf = (scheme?: WeightingScheme): WeightingDraft => ({
  lines: scheme?.components.map(({ type, weight }) => ({ type, weight: String(weight) })) ?? [],
  note: scheme?.note ?? '',
});

/** The number that a text begins with; a comma ends it. */
export const counted = (text: string) => Number.parseFloat(text) || 0;

export const totalOf = (lines: readonly WeightLine[]) =>
  round2(lines.reduce((sum, { weight }) => sum + counted(weight), 0));

/** Whether a share would be saved as another than stands in its field, such as 50 for "50,5". */
export const isSlip = ({ weight }: WeightLine) => Number(weight) !== counted(weight);

/** What is wrong with the shares, and how to put it right; nothing when they can be saved. */
export function adviceOn(lines: readonly WeightLine[]): string | null {
  const total = totalOf(lines);
  if (total === 100) return lines.some(isSlip) ? 'Write each share as a number, such as 12.5.' : null;
  const verb = total < 100 ? 'Add' : 'Remove';
  return `These come to ${total}%. ${verb} ${round2(Math.abs(100 - total))} to reach 100.`;
}
