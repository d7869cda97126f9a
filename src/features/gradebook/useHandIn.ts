import { useIsMutating } from '@tanstack/react-query';
import { gradebook } from '@/client/endpoints/gradebook';
import { handInGroups } from '@/features/gradebook/handIn';
import type { BookKey } from '@/features/gradebook/markGrid';
import { readinessQuery } from '@/features/gradebook/readiness';
import { SAVING_MARKS } from '@/features/gradebook/useSaveMarks';
import { plural } from '@/ui/numbers';
import { useChange } from '@/ui/useChange';

/** Adds a subject's marks up and hands the complete results in. */
export function useHandIn() {
  // Whoever leaves a page of marks while they are being saved would hand in results without them.
  const isSaving = useIsMutating({ mutationKey: SAVING_MARKS }) > 0;
  const handIn = useChange(
    async (book: BookKey) => {
      await gradebook.compute(book);
      return gradebook.submit<{ subjectResults?: number }>({ ...book, completeOnly: true });
    },
    {
      touches: [['gradebook']],
      about: ({ sectionId, subjectId, termId }) => [sectionId, subjectId, termId].join(),
      lookUp: async book => {
        const { subjects } = await readinessQuery(book).queryFn();
        const isWaiting = subjects.some(
          ({ pupils, subjectName }) => handInGroups(pupils, subjectName).ready.length,
        );
        return !isWaiting && {};
      },
      done: ({ subjectResults }) => [
        subjectResults === undefined
          ? 'Your results are handed in'
          : `Handed in ${plural(subjectResults, 'result')}`,
        'They are with the vice principal to check. Pupils still missing marks stay with you.',
      ],
      failed: 'Nothing was handed in',
      waits: true,
    },
  );
  return { ...handIn, busy: handIn.busy || isSaving };
}
