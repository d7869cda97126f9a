/*
 * Hands in a teacher's subjects in two stages: it first reads which books are ready, then hands in
 * those that remain after a question about unmarked work. Each stage reports for itself when
 * nothing moved.
 */
import { mayHandIn, readyBooks } from '@/features/gradebook/toHandIn';
import { useHandIn } from '@/features/gradebook/useHandIn';
import type { ClassResultsProps } from '@/features/results/ClassResults';
import { refusals } from '@/ui/batch';
import { Button } from '@/ui/Button';
import { useToast } from '@/ui/toast';
import { useChange } from '@/ui/useChange';

const STAYS_IN_DRAFT = 'Pupils still missing work stay in draft until their marks are in.';
/**
 * A fixed pair of title and detail, so it can be spread into the arguments of toast.info, here and
 * in ClassStage.
 */
export const NOTHING_MOVED = ['Nothing moved', STAYS_IN_DRAFT] as const;

/** Hands up what a teacher has complete in a class, in all of their subjects there. */
export function HandUp({
  title,
  sectionId,
  termId,
}: Pick<ClassResultsProps, 'title' | 'sectionId' | 'termId'>) {
  const toast = useToast();
  const handIn = useHandIn({
    // Compared strictly with 0, because a missing count is not a failure: it reads "Your results
    // are handed in", while 12 reads "Moved 12 results".
    done: outcome =>
      outcome.subjectResults === 0
        ? undefined
        : [
            outcome.subjectResults ? `Moved ${outcome.subjectResults} results` : 'Your results are handed in',
            outcome.failed.length
              ? refusals(outcome)
              : `Your complete results are with the vice principal to check. ${STAYS_IN_DRAFT}`,
          ],
    onDone: outcome => {
      if (outcome.subjectResults !== 0) return;
      toast.info('Nothing moved', outcome.failed.length ? refusals(outcome) : STAYS_IN_DRAFT);
    },
    failed: 'Nothing moved',
  });
  const begin = useChange(() => readyBooks(sectionId, termId), {
    failed: 'Nothing moved',
    onDone: async subjects => {
      if (!subjects.length) return toast.info(...NOTHING_MOVED);
      // The question may come after the page was left, so it names the class.
      const mayAll = await mayHandIn(subjects, title);
      // Without consent only the fully marked subjects go. Of three, one with unmarked work, two
      // are handed in; if none is left, nothing is sent.
      const going = subjects.filter(({ unmarked }) => mayAll || !unmarked.length);
      if (going.length) handIn.run(going.map(({ book, subjectName }) => ({ book, subjectName })));
    },
  });
  return <Button label="Hand up my subjects" busy={begin.busy || handIn.busy} onPress={begin.run} />;
}
