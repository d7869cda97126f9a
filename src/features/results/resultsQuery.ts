import { useQueryClient } from '@tanstack/react-query';
import { gradebook } from '@/client/endpoints/gradebook';
import { passRefusal } from '@/client/unanswered';
import { readinessQuery } from '@/features/gradebook/readiness';
import { lackingResults, type SubjectResult, type TermReportCard } from '@/features/results/classResults';
import { stillAsRead } from '@/ui/stillAsRead';

/** The results of a class in one term, a card for each pupil. */
export const resultsQuery = (sectionId?: string, termId?: string) => ({
  queryKey: ['gradebook', 'results', sectionId, termId],
  queryFn: () => gradebook.results<{ items: TermReportCard[] }>({ sectionId, termId }),
});

export const resultsIn = (cards: readonly TermReportCard[], subjectId?: string) =>
  cards
    .flatMap(({ subjects = [] }) => subjects)
    .filter(result => !subjectId || result.subjectId === subjectId);

/** In place of a lost answer: how many of the results that a step was to move stand there now. */
export async function countMoved(
  { queryFn }: ReturnType<typeof resultsQuery>,
  asked: readonly string[],
  hasMoved: (result: SubjectResult) => boolean,
) {
  const { items } = await queryFn();
  return resultsIn(items).filter(result => asked.includes(result.id) && hasMoved(result)).length;
}

/**
 * Before somebody signs for the results of a class, or of one subject: a teacher may have handed in others since these
 * `cards` were read, or the page has not said yet what they are `lacking`. It then shows what there is now.
 */
export function useStillTheseResults(
  sectionId: string,
  termId: string,
  cards: TermReportCard[],
  lacking = '',
) {
  const cache = useQueryClient();
  return (subjectId?: string) => {
    const refetch = async () => {
      const [{ items }, readiness] = await Promise.all([
        cache.fetchQuery({ ...resultsQuery(sectionId, termId), staleTime: 0 }),
        // A single subject goes on without the others.
        subjectId
          ? undefined
          : cache.fetchQuery({ ...readinessQuery({ sectionId, termId }), staleTime: 0 }).catch(passRefusal),
      ]);
      return { data: [resultsIn(items, subjectId), readiness ? lackingResults(readiness) : lacking] };
    };
    return stillAsRead(
      { data: [resultsIn(cards, subjectId), lacking], refetch },
      'These results have changed since you read them. Look at them again, or confirm once more to take them as they are now.',
    );
  };
}
