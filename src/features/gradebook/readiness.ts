import { useQuery } from '@tanstack/react-query';
import { gradebook } from '@/client/endpoints/gradebook';
import type { ReadinessReport } from '@/features/gradebook/handIn';

type Asked = { sectionId: string; termId: string | undefined; subjectId?: string };

export const readinessKey = ({ sectionId, subjectId, termId }: Asked) => [
  'gradebook',
  'readiness',
  sectionId,
  subjectId ?? 'all',
  termId,
];

/** How far the pupils of a class are, in one subject or in all of them. */
export const useReadiness = ({ sectionId, subjectId, termId }: Asked) =>
  useQuery({
    queryKey: readinessKey({ sectionId, subjectId, termId }),
    queryFn: () => gradebook.readiness<ReadinessReport>({ sectionId, subjectId, termId }),
    enabled: !!termId,
  });
