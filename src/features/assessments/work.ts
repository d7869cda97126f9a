import { assessment } from '@/client/endpoints/assessment';

/** One piece of work as the list of a class holds it. */
export interface SetWork {
  id: string;
  title: string;
  type: string;
  status: string;
  maxScore: number | string;
  weight: number | string;
  dueOn?: string | null;
  subject?: { name: string };
  /** How many marks were entered. */
  _count?: { scores: number };
}

/** What a class is set in a term. */
export const workQuery = (sectionId?: string, termId?: string) => ({
  queryKey: ['assessment', 'list', sectionId, termId],
  queryFn: () => assessment.list<{ items: SetWork[] }>({ sectionId, termId }),
});
