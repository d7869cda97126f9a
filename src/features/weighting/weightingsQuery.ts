import { gradebook } from '@/client/endpoints/gradebook';
import type { WeightingScheme } from './draft';

/** How the person who is signed in weighs marks, one scheme for each year group. */
export const weightingsQuery = (academicYearId?: string) => ({
  queryKey: ['weighting', 'mine', academicYearId],
  queryFn: () => gradebook.weightings<{ items: WeightingScheme[] }>({ academicYearId }),
});
