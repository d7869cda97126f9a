/*
 * Describes how to read the school's grading scales, under one cache key shared by its users.
 */
import { assessment } from '@/client/endpoints/assessment';
import type { GradingScale } from './scale';

/** The school's grading scales. */
export const scalesQuery = {
  queryKey: ['assessment', 'scales'],
  queryFn: () => assessment.scales<{ items: GradingScale[] }>(),
};
