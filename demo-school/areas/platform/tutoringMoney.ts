/*
 * Serves the platform team's view of tutoring: a summary, the bookings, the payments and disputes
 * that wait, the payouts and the settings. The handlers work on the arrays and the settings object
 * that tutoringOf(school) hands over, and small closures such as months, disputes and due derive
 * their lists afresh on each call, so no total has to be kept in step. Reading asks for
 * platform:view. Recording a payout and changing the settings are the two routes that write, and
 * they ask for platform:manage.
 */
import { randomUUID } from 'node:crypto';
import type { BookingSide } from '@/client/endpoints/tutoring';
import { fields, find, refuse, type Area } from '../../area';
import { tutoringOf, type Booking } from '../../data/tutoring';
import { shownName } from '../../data/tutors';

const TEAM: BookingSide = 'VORL';

/** What waits for the tutoring team, and the money between families and tutors. */
const tutoringMoney: Area = school => {
  const { now, get, post, put } = school;
  const books = tutoringOf(school);
  const { tutors, bookings, payouts, settings } = books;
  const views = { can: 'platform:view' } as const;
  const manages = { can: 'platform:manage' } as const;

  // Keeps the booking beside each of its packages, so that a route can still name the family once
  // the lists are flattened.
  const months = () => bookings.flatMap(booking => booking.packages.map(month => ({ booking, month })));
  // A package waits for one of two reasons: its payment is submitted, or a refund is set and has
  // no refundedAt. The amount is compared with null, so a refund of 0 waits as well.
  const paymentsWaiting = () =>
    months().filter(
      ({ month }) => month.status === 'SUBMITTED' || (month.refundAmount !== null && !month.refundedAt),
    );
  const disputes = () =>
    bookings.flatMap(booking =>
      booking.lessons.filter(({ status }) => status === 'DISPUTED').map(lesson => ({ booking, lesson })),
    );
  const due = () =>
    tutors.flatMap(tutor => {
      const { amount, ids } = books.owedTo(tutor.id);
      const { payoutMethod, payoutAccount, payoutAccountName } = tutor.facts;
      // A tutor with an amount of 0 gives an empty list, which flatMap drops, so only tutors with
      // something to receive are listed.
      return amount
        ? [
            {
              tutorId: tutor.id,
              name: `${tutor.firstName} ${tutor.lastName}`,
              amount,
              lessons: ids.length,
              method: payoutMethod,
              sendTo: `${payoutAccount} (${payoutAccountName})`,
            },
          ]
        : [];
    });
  const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0);

  get('/platform/tutoring/summary', views, () => {
    // The month is the first seven characters of the UTC time, such as "2025-03", and a package
    // counts as received when its verifiedAt starts with them. A package without verifiedAt adds
    // nothing.
    const month = now().toISOString().slice(0, 7);
    const received = sum(
      months().flatMap(paid => (paid.month.verifiedAt?.startsWith(month) ? [paid.month.amount] : [])),
    );
    const count = (status: string) => tutors.filter(tutor => tutor.status === status).length;
    // Payments and refunds are counted apart, so a package that waits for both reasons adds one to
    // each, though paymentsWaiting lists it once. The commission is what shareOf leaves of the
    // received sum, so the two parts always add up to it.
    return {
      waiting: {
        applications: count('SUBMITTED'),
        requests: bookings.filter(({ status }) => status === 'REQUESTED').length,
        payments: months().filter(({ month: { status } }) => status === 'SUBMITTED').length,
        disputes: disputes().length,
        refunds: months().filter(
          ({ month: { refundAmount, refundedAt } }) => refundAmount !== null && !refundedAt,
        ).length,
      },
      thisMonth: { received, commission: received - books.shareOf(received) },
      activeBookings: bookings.filter(({ status }) => status === 'ACTIVE').length,
      activeTutors: count('APPROVED'),
      owedToTutors: sum(due().map(({ amount }) => amount)),
    };
  });

  const view = (booking: Booking) => books.view(booking, TEAM);
  // Without a status in the query every booking is listed.
  get('/platform/tutoring/bookings', { ...views, query: fields('status') }, ({ query }) =>
    bookings.filter(({ status }) => !query.status || status === query.status).map(view),
  );
  get('/platform/tutoring/payments', views, () =>
    paymentsWaiting().map(({ booking, month }) => {
      const { family, subject, childName, reference, receipts } = view(booking);
      // The file id is taken out of the row; the page gets receiptUrl instead, looked up under the
      // package's id, or null where the view holds no receipt.
      const { receiptFileId: _, ...rest } = month;
      return {
        ...rest,
        bookingId: booking.id,
        family: family.name,
        familyPhone: family.phone,
        subject,
        childName,
        reference,
        receiptUrl: receipts[month.id] ?? null,
      };
    }),
  );
  get('/platform/tutoring/lessons/disputed', views, () =>
    disputes().map(({ booking, lesson }) => {
      const { family, tutor, subject, childName } = view(booking);
      return { ...lesson, bookingId: booking.id, subject, childName, family: family.name, tutor: tutor.name };
    }),
  );

  get('/platform/tutoring/payouts', views, () => ({
    due: due(),
    history: payouts.map(({ tutorId, ...payout }) => ({ ...payout, name: shownName(find(tutors, tutorId)) })),
  }));
  post(
    '/platform/tutoring/payouts',
    { ...manages, body: fields('tutorId', 'reference', 'note') },
    ({ body }) => {
      const tutor = find(tutors, body.tutorId, 'tutor');
      // The sum is worked out here from the books at the moment of paying. The caller names the
      // tutor but no amount, so a page that has gone stale can't set a wrong one.
      const { ids, amount } = books.owedTo(tutor.id);
      if (!ids.length) refuse('CONFLICT', `${shownName(tutor)} is owed nothing.`);
      // Added at the front, which puts the newest payout first in the history route, since that
      // one doesn't sort. The lesson ids are stored with the payout as a record of what it
      // covered.
      payouts.unshift({
        id: randomUUID(),
        tutorId: tutor.id,
        amount,
        lessonsCount: ids.length,
        lessonIds: ids,
        paidAt: now().toISOString(),
        sentTo: tutor.facts.payoutAccount ?? '',
        reference: body.reference,
      });
    },
  );

  get('/platform/tutoring/settings', views, () => settings);
  put('/platform/tutoring/settings', { ...manages, body: fields(...Object.keys(settings)) }, ({ body }) => {
    // Both ends are allowed: 0 and 50 pass, 51 is refused. The check comes before the assignment,
    // so a refused body leaves the settings as they were.
    if (body.commissionPct < 0 || body.commissionPct > 50) {
      refuse('VALIDATION_FAILED', 'The share lies between 0 and 50 per cent.');
    }
    // Writes into the shared object rather than replacing it, because the route above and the list
    // of accepted fields hold this same reference.
    return Object.assign(settings, body);
  });
};

export default tutoringMoney;
