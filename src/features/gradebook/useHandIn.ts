import { useIsMutating } from '@tanstack/react-query';
import { gradebook } from '@/client/endpoints/gradebook';
import { errorText } from '@/client/errorText';
import { isAccountChanged } from '@/client/http';
import { isUnanswered } from '@/client/unanswered';
import type { BookKey } from '@/features/gradebook/markGrid';
import { countReady } from '@/features/gradebook/toHandIn';
import { SAVING_MARKS } from '@/features/gradebook/useSaveMarks';
import { useI18n } from '@/i18n/app';
import { forMany, type BatchOutcome } from '@/ui/batch';
import { plural } from '@/ui/numbers';
import { useChange, type ChangeOptions } from '@/ui/useChange';

type Subject = { book: BookKey; subjectName: string };

/** How the subjects went, and how many results have moved; unknown where the answer was lost. */
type HandedIn = BatchOutcome & { subjectResults?: number };

type Told = Pick<ChangeOptions<readonly Subject[], HandedIn>, 'done' | 'failed' | 'onDone'>;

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
  const { t } = useI18n();
  // Whoever leaves a page of marks while they are being saved would hand in results without them.
  const isSaving = useIsMutating({ mutationKey: SAVING_MARKS }) > 0;
  const handIn = useChange<readonly Subject[], HandedIn>(
    forMany(async subjects => {
      // Each by itself: without a subject the school takes all that are the teacher's.
      const tries = await Promise.allSettled(
        subjects.map(async ({ book }) => {
          await gradebook.compute(book);
          return gradebook.submit<{ subjectResults: number }>({ ...book, completeOnly: true });
        }),
      );
      let subjectResults = 0;
      const failed = tries.flatMap((one, place) => {
        if (one.status === 'fulfilled') {
          subjectResults += one.value.subjectResults;
          return [];
        }
        // One alone needs no name, and what was lost is looked up.
        if (tries.length === 1 || isUnanswered(one.reason) || isAccountChanged(one.reason)) throw one.reason;
        return { name: subjects[place].subjectName, reason: errorText(one.reason, t) };
      });
      return { succeeded: tries.length - failed.length, failed, subjectResults };
    }),
    {
      ...told,
      touches: [['gradebook']],
      about: subjects => JSON.stringify(subjects),
      lookUp: async subjects => {
        const waiting = await Promise.all(subjects.map(({ book }) => countReady(book)));
        const failed = subjects
          .filter((_, place) => waiting[place])
          .map(({ subjectName: name }) => ({ name, reason: 'No answer came, and it is still a draft.' }));
        const succeeded = subjects.length - failed.length;
        return succeeded && { succeeded, failed };
      },
      waits: true,
    },
  );
  return { ...handIn, busy: handIn.busy || isSaving };
}
