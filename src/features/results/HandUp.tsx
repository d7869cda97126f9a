import { mayHandIn, readyBooks } from '@/features/gradebook/toHandIn';
import { useHandIn } from '@/features/gradebook/useHandIn';
import type { ClassResultsProps } from '@/features/results/ClassResults';
import { Button } from '@/ui/Button';
import { useToast } from '@/ui/toast';
import { useChange } from '@/ui/useChange';

const STAYS_IN_DRAFT = 'Pupils still missing work stay in draft until their marks are in.';
export const NOTHING_MOVED = ['Nothing moved', STAYS_IN_DRAFT] as const;

/** Hands up what a teacher has complete in a class, in all of their subjects there. */
export function HandUp({
  title,
  sectionId,
  termId,
}: Pick<ClassResultsProps, 'title' | 'sectionId' | 'termId'>) {
  const toast = useToast();
  const handIn = useHandIn({
    done: ({ subjectResults }) =>
      subjectResults === 0
        ? undefined
        : [
            subjectResults ? `Moved ${subjectResults} results` : 'Your results are handed in',
            `Your complete results are with the vice principal to check. ${STAYS_IN_DRAFT}`,
          ],
    onDone: ({ subjectResults }) => {
      if (subjectResults === 0) toast.info(...NOTHING_MOVED);
    },
    failed: 'Nothing moved',
  });
  const begin = useChange(() => readyBooks(sectionId, termId), {
    failed: 'Nothing moved',
    onDone: async subjects => {
      if (!subjects.length) toast.info(...NOTHING_MOVED);
      // The question may come after the page was left, so it names the class.
      else if (await mayHandIn(subjects, title)) handIn.run(subjects.map(({ book }) => book));
    },
  });
  return <Button label="Hand up my subjects" busy={begin.busy || handIn.busy} onPress={begin.run} />;
}
