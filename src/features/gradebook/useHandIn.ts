import { useMutation, useQueryClient } from '@tanstack/react-query';
import { gradebook } from '@/client/endpoints/gradebook';
import { errorText } from '@/client/errorText';
import { handInGroups, type ReadinessReport } from '@/features/gradebook/handIn';
import type { BookKey } from '@/features/gradebook/markGrid';
import { readinessKey } from '@/features/gradebook/readiness';
import { OutcomeUnknown, takeStep } from '@/features/gradebook/takeStep';
import { useI18n } from '@/i18n/app';
import { plural } from '@/ui/format';
import { useToast } from '@/ui/toast';

const handedIn = (report?: ReadinessReport) =>
  report?.subjects.flatMap(({ pupils, subjectName }) => handInGroups(pupils, subjectName).handedIn).length;

/** Adds a subject's marks up and hands the complete results in, one subject at a time. */
export function useHandIn() {
  const { t } = useI18n();
  const toast = useToast();
  const cache = useQueryClient();
  const { mutate, isPending } = useMutation({
    mutationFn: (book: BookKey) =>
      takeStep({ cache, queryKey: readinessKey(book), standing: handedIn }, async () => {
        await gradebook.compute(book);
        return gradebook.submit<{ subjectResults: number }>({ ...book, completeOnly: true });
      }),
    onSuccess: answer => {
      toast.success(
        answer ? `Handed in ${plural(answer.subjectResults, 'result')}` : 'Your results are handed in',
        'They are with the vice principal to check. Pupils still missing marks stay with you.',
      );
      cache.invalidateQueries({ queryKey: ['gradebook'] });
    },
    onError: error =>
      toast.error(
        error instanceof OutcomeUnknown ? 'No answer from the school' : 'Nothing was handed in',
        errorText(error, t),
      ),
  });
  return { handIn: mutate, isHandingIn: isPending };
}
