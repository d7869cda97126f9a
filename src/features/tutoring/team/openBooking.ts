import { router } from 'expo-router';

/** Leads to a booking as the team sees it, where most of what it decides is done. */
export const openBooking = (id: string) =>
  router.push({ pathname: '/platform/tutoring/bookings/[id]', params: { id } });
