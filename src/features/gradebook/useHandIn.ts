import { useMutation, useQueryClient } from '@tanstack/react-query';
import { gradebook } from '@/client/endpoints/gradebook';
import { errorText } from '@/client/errorText';
import type { BookKey } from '@/features/gradebook/markGrid';
import { useI18n } from '@/i18n/app';
import { plural } from '@/ui/format';
import { useToast } from '@/ui/toast';

/** Adds a subject's marks up and hands the complete results in, one subject at a time. */
export function useHandIn() {
  const { t } = useI18n();
  const toast = useToast();
  const cache = useQueryClient();
  const { mutate, isPending } = useMutation({
    mutationFn: async (book: BookKey) => {
      await gradebook.compute(book);
      return gradebook.submit<{ subjectResults: number }>({ ...book, completeOnly: true });
    },
    onSuccess: ({ subjectResults }) => {
      toast.success(
        `Handed in ${plural(subjectResults, 'result')}`,
        'They are with the vice principal to check. Pupils still missing marks stay with you.',
      );
      cache.invalidateQueries({ queryKey: ['gradebook'] });
    },
    onError: error => toast.error('Nothing was handed in', errorText(error, t)),
  });
  return { handIn: mutate, isHandingIn: isPending };
}
