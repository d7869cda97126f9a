/*
 * Gives the tutoring team its actions on bookings, on the monthly packages inside them and on
 * disputed lessons. Two helpers, `step` and `monthStep`, register the routes: each finds the
 * record, lets a small function change it, and answers with the whole booking as it stands
 * afterwards. The records belong to the shared tutoring books, so a change shows wherever those
 * are read.
 */
import { randomUUID } from 'node:crypto';
import { fields, find, refuse, type Area } from '../../area';
import { tutoringOf, within, type Booking } from '../../data/tutoring';

/** What the service's tutoring team does with the bookings of families. */
const tutoringBookings: Area = school => {
  const { now, get, post } = school;
  const books = tutoringOf(school);
  const { bookings } = books;
  const manages = { can: 'platform:manage' } as const;
  // Every answer is the booking as seen from the VORL side, so the routes return the same form.
  const answer = (booking: Booking) => books.view(booking, 'VORL');

  get('/platform/tutoring/bookings/:id', { can: 'platform:view' }, ({ params }) =>
    answer(find(bookings, params.id!, 'booking')),
  );

  const step = (name: string, statuses: string[], take: (booking: Booking, body: any) => void) =>
    post(
      `/platform/tutoring/bookings/:id/${name}`,
      { ...manages, body: fields('reason', 'body') },
      ({ params, body }) => {
        const booking = find(bookings, params.id!, 'booking');
        // An empty list of statuses means that any will do, as for messages. Otherwise the check
        // comes before `take`, so a refused step changes nothing.
        if (statuses.length && !statuses.includes(booking.status)) {
          refuse('CONFLICT', 'This booking has moved on meanwhile.');
        }
        take(booking, body);
        return answer(booking);
      },
    );
  step('approve', ['REQUESTED'], booking => {
    booking.status = 'APPROVED';
  });
  step('reject', ['REQUESTED'], (booking, { reason }) =>
    Object.assign(booking, { status: 'REJECTED', statusNote: reason }),
  );
  // Ending goes through the books and not through a plain change of status as above.
  step('end', ['ACCEPTED', 'ACTIVE'], (booking, { reason }) => books.close(booking, 'ENDED', reason));
  step('messages', [], (booking, { body }) =>
    booking.messages.push({ id: randomUUID(), side: 'VORL', body, at: now().toISOString() }),
  );

  const monthStep = (
    name: string,
    take: (month: Booking['packages'][number], body: any, booking: Booking) => void,
  ) =>
    post(
      `/platform/tutoring/packages/:id/${name}`,
      { ...manages, body: fields('reason', 'reference') },
      ({ params, body }) => {
        // The id is that of a package; the search also yields the booking around it, which the
        // payment and the answer need.
        const { booking, found } = within(bookings, 'packages', params.id!);
        take(found, body, booking);
        return answer(booking);
      },
    );
  const checkSubmitted = ({ status }: Booking['packages'][number]) => {
    if (status !== 'SUBMITTED') refuse('CONFLICT', 'No payment of this month is waiting to be checked.');
  };
  monthStep('verify', (month, _, booking) => {
    // The check must come first: once a month has left SUBMITTED, verifying it again is refused
    // and does not reach `payFor`.
    checkSubmitted(month);
    books.payFor(booking, month);
  });
  monthStep('reject', (month, { reason }) => {
    checkSubmitted(month);
    Object.assign(month, { status: 'REJECTED', rejectNote: reason });
  });
  monthStep('refunded', month => {
    // Notes only the time; the status of the month stays as it was.
    month.refundedAt = now().toISOString();
  });

  post(
    '/platform/tutoring/lessons/:id/resolve',
    { ...manages, body: fields('outcome', 'note') },
    ({ params, body }) => {
      const { booking, found } = within(bookings, 'lessons', params.id!);
      if (found.status !== 'DISPUTED') refuse('CONFLICT', 'This lesson was decided already.');
      // Anything but CONFIRM voids the lesson. CONFIRM gives CONFIRMED with `credited` false, and
      // any other outcome gives VOID with `credited` true, so the two never disagree.
      const counts = body.outcome === 'CONFIRM';
      Object.assign(found, {
        status: counts ? 'CONFIRMED' : 'VOID',
        resolution: body.note,
        credited: !counts,
      });
      return answer(booking);
    },
  );
};

export default tutoringBookings;
