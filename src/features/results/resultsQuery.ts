import { gradebook } from '@/client/endpoints/gradebook';
import type { SubjectResult, TermReportCard } from '@/features/results/classResults';

/** The results of a class in one term, a card for each pupil. */
export const resultsQuery = (sectionId?: string, termId?: string) => ({
  queryKey: ['gradebook', 'results', sectionId, termId],
  queryFn: () => gradebook.results<{ items: TermReportCard[] }>({ sectionId, termId }),
});

/** In place of a lost answer: how many of the results that a step was to move stand there now; undefined for none. */
export async function countMoved(
  { queryFn }: ReturnType<typeof resultsQuery>,
  asked: readonly string[],
  hasMoved: (result: SubjectResult) => boolean,
) {
  const { items } = await queryFn();
  const results = items.flatMap(({ subjects = [] }) => subjects);
  return results.filter(result => asked.includes(result.id) && hasMoved(result)).length || undefined;
}
