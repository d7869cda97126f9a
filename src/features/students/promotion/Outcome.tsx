/*
 * Shows the result of a promotion that has been carried out, and can build such a result from a
 * plan. The counts head the view, and pupils who were skipped are listed below with their reasons.
 * PromoteSheet uses resultOf when it has to recover the outcome from the plan it sent.
 */
import type { PromotionPlan } from '@/domain/promotion';
import { Banner } from '@/ui/Banner';
import { LongList } from '@/ui/LongList';
import { PersonRow } from '@/ui/PersonRow';
import { Section } from '@/ui/Section';

export interface PromotionResult {
  promoted: number;
  retained: number;
  graduated: number;
  /** Decided by hand. */
  overridden: number;
  /** Nothing was written against these. */
  skipped: number;
  /**
   * Listed only when skipped is above 0, with studentNumber as the list key, so the numbers must
   * be unique.
   */
  skippedStudents: { studentNumber: string; studentName: string; why: string }[];
}

/** What a plan comes to once the school has carried it out. */
export function resultOf({ verdicts, undecidable, ...counts }: PromotionPlan): PromotionResult {
  // The word undecidable has two meanings here: on the plan it is a count, on a verdict it is a
  // flag. The count becomes skipped and the flagged verdicts become the list.
  const skipped = verdicts.filter(verdict => verdict.undecidable);
  // The spread carries over the plan's remaining fields, its counts among them, under their own
  // names. Several reasons for one pupil are joined into one text with spaces.
  return {
    ...counts,
    skipped: undecidable,
    skippedStudents: skipped.map(({ studentNumber, studentName, reasons }) => ({
      studentNumber,
      studentName,
      why: reasons.join(' '),
    })),
  };
}

/** What became of everybody. */
export const Outcome = ({ result }: { result: PromotionResult }) => (
  <>
    <Banner
      tone="positive"
      title={`${result.promoted} promoted · ${result.retained} retained · ${result.graduated} graduated`}
      detail={result.overridden > 0 ? `${result.overridden} decided by hand.` : undefined}
    />
    {result.skipped > 0 && (
      <>
        <Banner
          tone="caution"
          title={`${result.skipped} left exactly as they were`}
          detail="The school cannot decide about them yet. Nothing has been written against them."
        />
        <Section>
          <LongList items={result.skippedStudents} keyOf={({ studentNumber }) => studentNumber}>
            {({ studentNumber, studentName, why }) => (
              <PersonRow name={studentName} detail={`${studentNumber} — ${why}`} />
            )}
          </LongList>
        </Section>
      </>
    )}
  </>
);
