import { tutoring } from '@/client/endpoints/tutoring';

/** What tutors and families choose from; it hardly ever changes. */
export const optionsQuery = {
  queryKey: ['tutoring', 'options'],
  queryFn: tutoring.options,
  staleTime: 60 * 60_000,
};

/** The signed-in account's own bookings, of a family or of a tutor. */
export const bookingsQuery = { queryKey: ['tutoring', 'bookings'], queryFn: tutoring.bookings };
