import type { TutoringBooking } from '@/client/endpoints/tutoring';

/** Of a step that is refused the second time: whether a booking shows that it was taken. */
export type IsTaken = (booking: TutoringBooking) => boolean;

/** The booking, or the month or lesson of it with this id, has come to a status. */
export const hasBecome =
  (status: string, id?: string): IsTaken =>
  booking =>
    [booking, ...booking.packages, ...booking.lessons].some(
      part => part.id === (id ?? booking.id) && part.status === status,
    );

export const isRefunded =
  (monthId: string): IsTaken =>
  ({ packages }) =>
    packages.some(({ id, refundedAt }) => id === monthId && !!refundedAt);

/** For a `lookUp`: the booking as the school holds it, if the step was taken. */
export const bookingIf = async (isTaken: IsTaken, reading: Promise<TutoringBooking>) => {
  const booking = await reading;
  return isTaken(booking) && booking;
};
