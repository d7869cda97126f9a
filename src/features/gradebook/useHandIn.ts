import { useQueryClient } from '@tanstack/react-query';
import { gradebook } from '@/client/endpoints/gradebook';
import { handInGroups, type ReadinessReport } from '@/features/gradebook/handIn';
import type { BookKey } from '@/features/gradebook/markGrid';
import { readinessKey } from '@/features/gradebook/readiness';
import { takeStep } from '@/features/gradebook/takeStep';
import { plural } from '@/ui/format';
import { useChange } from '@/ui/useChange';

const handedIn = (report?: ReadinessReport) =>
  report?.subjects.flatMap(({ pupils, subjectName }) => handInGroups(pupils, subjectName).handedIn).length;

/** Adds a subject's marks up and hands the complete results in, one subject at a time. */
export function useHandIn() {
  const cache = useQueryClient();
  return useChange(
    (book: BookKey) =>
      takeStep({ cache, queryKey: readinessKey(book), standing: handedIn }, async () => {
        await gradebook.compute(book);
        return gradebook.submit<{ subjectResults: number }>({ ...book, completeOnly: true });
      }),
    {
      touches: [['gradebook']],
      done: answer => [
        answer ? `Handed in ${plural(answer.subjectResults, 'result')}` : 'Your results are handed in',
        'They are with the vice principal to check. Pupils still missing marks stay with you.',
      ],
      failed: 'Nothing was handed in',
    },
  );
}
