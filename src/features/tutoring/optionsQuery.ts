import { tutoring } from '@/client/endpoints/tutoring';

/** What tutors and families choose from; it hardly ever changes. */
export const optionsQuery = {
  queryKey: ['tutoring', 'options'],
  queryFn: tutoring.options,
  staleTime: 60 * 60_000,
};
