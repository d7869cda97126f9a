import { useQuery } from '@tanstack/react-query';
import { gradebook } from '@/client/endpoints/gradebook';
import type { ReadinessReport } from '@/features/gradebook/handIn';

type Asked = { sectionId: string; termId: string | undefined; subjectId?: string };

export const readinessQuery = ({ sectionId, subjectId, termId }: Asked) => ({
  queryKey: ['gradebook', 'readiness', sectionId, subjectId ?? 'all', termId],
  queryFn: () => gradebook.readiness<ReadinessReport>({ sectionId, subjectId, termId }),
});

/** How far the pupils of a class are, in one subject or in all of them. */
export const useReadiness = (asked: Asked) => useQuery({ ...readinessQuery(asked), enabled: !!asked.termId });
