import { useQueryClient } from '@tanstack/react-query';
import { takeStep } from '@/features/gradebook/takeStep';
import type { TermReportCard } from '@/features/results/classResults';

export interface Results {
  items: TermReportCard[];
}

export const resultsKey = (sectionId?: string, termId?: string) => [
  'gradebook',
  'results',
  sectionId,
  termId,
];

/** What is said of a step whose answer was lost, once the results are seen to have moved. */
export const HAVE_MOVED = [
  'These results have moved',
  'The school’s answer was lost on the way. The page shows where they stand now.',
] as const;

const stages = (results?: Results) =>
  results?.items
    .flatMap(({ status, subjects = [] }) => [status, ...subjects.map(subject => subject.status)])
    .join();

/** Takes results of a class a step further; null where they have moved although the answer was lost. */
export function useResultStep(sectionId: string, termId: string) {
  const cache = useQueryClient();
  const results = { cache, queryKey: resultsKey(sectionId, termId), standing: stages };
  return <Answer>(step: () => Promise<Answer>) => takeStep(results, step);
}
