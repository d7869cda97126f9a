import { useIsMutating } from '@tanstack/react-query';
import { gradebook } from '@/client/endpoints/gradebook';
import type { BookKey } from '@/features/gradebook/markGrid';
import { countReady } from '@/features/gradebook/toHandIn';
import { SAVING_MARKS } from '@/features/gradebook/useSaveMarks';
import { plural } from '@/ui/numbers';
import { useChange, type ChangeOptions } from '@/ui/useChange';

/** How many results have moved; unknown where the answer was lost. */
type HandedIn = { subjectResults?: number };

type Told = Pick<ChangeOptions<readonly BookKey[], HandedIn>, 'done' | 'failed' | 'onDone'>;

const IN_THE_BOOK: Told = {
  done: ({ subjectResults }) => [
    subjectResults === undefined
      ? 'Your results are handed in'
      : `Handed in ${plural(subjectResults, 'result')}`,
    'They are with the vice principal to check. Pupils still missing marks stay with you.',
  ],
  failed: 'Nothing was handed in',
};

/** Works out the results of one subject, or of several in a class, and hands in those that are complete. */
export function useHandIn(told = IN_THE_BOOK) {
  // Whoever leaves a page of marks while they are being saved would hand in results without them.
  const isSaving = useIsMutating({ mutationKey: SAVING_MARKS }) > 0;
  const handIn = useChange(
    async (books: readonly BookKey[]) => {
      await Promise.all(books.map(book => gradebook.compute(book)));
      const [{ sectionId, termId, subjectId }, ...others] = books;
      return gradebook.submit<HandedIn>({
        sectionId,
        termId,
        // Without one the school takes all that are the teacher's.
        subjectId: others.length ? undefined : subjectId,
        completeOnly: true,
      });
    },
    {
      ...told,
      touches: [['gradebook']],
      about: books => JSON.stringify(books),
      lookUp: async books => {
        const waiting = await Promise.all(books.map(countReady));
        return !waiting.some(Boolean) && {};
      },
      waits: true,
    },
  );
  return { ...handIn, busy: handIn.busy || isSaving };
}
