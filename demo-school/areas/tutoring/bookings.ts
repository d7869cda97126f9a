/*
 * Serves both sides of tutoring: families look for approved tutors and ask for lessons, then
 * family and tutor move a booking, its paid months and its lessons from state to state. Most of
 * the changes are declared through step and lessonStep. These find the record, let own decide
 * whether the caller's side may act, check the state, change the object in place and answer with
 * the caller's view of the booking. Accepting adds a first package, which the family then pays,
 * and renewing adds the next.
 */
import { randomUUID } from 'node:crypto';
import type { BookingRequest, BookingSide, PackagePayment } from '@/client/endpoints/tutoring';
import { fields, find, refuse, type Area } from '../../area';
import type { Account } from '../../data/accounts';
import { daysAfter } from '../../data/moments';
import { fullName } from '../../data/people';
import { childrenOf } from '../../data/pupils';
import { tutoringOf, within, type Booking } from '../../data/tutoring';

/**
 * Split at the spaces when the options are sent, so a subject name cannot contain one.
 */
const SUBJECTS =
  'MATH ENGLISH AMHARIC AFAAN_OROMO TIGRINYA PHYSICS CHEMISTRY BIOLOGY GENERAL_SCIENCE SOCIAL_STUDIES HISTORY GEOGRAPHY CIVICS ICT ECONOMICS FRENCH ARABIC READING EXAM_PREP HOMEWORK_HELP';
/**
 * The keys passed to fields for a new booking. The satisfies clause makes a name that
 * BookingRequest lacks a type error, but it does not notice one left out of this list.
 */
const REQUEST = [
  'tutorId',
  'studentId',
  'childName',
  'childGrade',
  'subject',
  'mode',
  'address',
  'lessonsPerWeek',
  'lessonMinutes',
  'schedule',
  'startDate',
  'note',
] as const satisfies (keyof BookingRequest)[];
/**
 * In milliseconds: 43,200,000.
 */
const HALF_A_DAY = 12 * 60 * 60_000;

/** Tutoring as families and tutors use it. */
const tutoring: Area = school => {
  const { records, now, get, post, put } = school;
  const books = tutoringOf(school);
  // Both lists are held for the life of the area, so changes have to be made inside them and not
  // by putting a new list in their place.
  const { tutors, bookings, hasStarted } = books;

  /** The caller's own booking, in one of the states in which their side may take this step. */
  const own = (booking: Booking, account: Account, side?: BookingSide, ...statuses: string[]) => {
    // A stranger to the booking is told that it does not exist, not that it is forbidden.
    const mine = books.sideOf(booking, account) ?? refuse('NOT_FOUND', 'There is no such booking.');
    // Without a side, family and tutor may both go on.
    if (side && mine !== side) refuse('FORBIDDEN', 'This is for the other side of the booking.');
    // Without any statuses the booking may be in any state, which is how answer and the lesson
    // routes call this.
    if (statuses.length && !statuses.includes(booking.status)) {
      refuse('CONFLICT', 'This booking has moved on meanwhile.');
    }
    return mine;
  };
  const bookingOf = ({ id }: Record<string, string>) => find(bookings, id, 'booking');
  const answer = (booking: Booking, account: Account) => books.view(booking, own(booking, account));

  // The rate has to agree with the bounds that the tutor's profile enforces when it is saved.
  get('/tutoring/options', () => ({
    subjects: SUBJECTS.split(' '),
    gradeBands: ['KG', 'G1_4', 'G5_8', 'G9_10', 'G11_12'],
    languages: ['en', 'am', 'om', 'ti', 'so', 'other'],
    qualifications: ['STUDENT', 'GRADUATE', 'TEACHER'],
    days: ['MON', 'TUE', 'WED', 'THU', 'FRI', 'SAT', 'SUN'],
    dayParts: ['MORNING', 'AFTERNOON', 'EVENING'],
    rate: { min: 100, max: 1000 },
  }));

  get('/tutoring/tutors', { query: fields('subject', 'grade', 'mode', 'sort') }, ({ query }) => {
    // The grade in the query is one of the bands, such as G5_8. Filtering makes a new array, so
    // sorting by rating does not reorder the shared list of tutors.
    const items = tutors
      .filter(
        ({ status, facts }) =>
          status === 'APPROVED' &&
          (!query.subject || facts.subjects.includes(query.subject)) &&
          (!query.grade || facts.gradeBands.includes(query.grade)) &&
          (!query.mode || (query.mode === 'HOME' ? facts.teachesHome : facts.teachesOnline)),
      )
      .sort((a, b) => b.ratingAvg - a.ratingAvg)
      .map(books.card);
    return { items, total: items.length };
  });
  /** Families see and book only those whom the team has let in. */
  const openTutor = (id: string) =>
    find(
      tutors.filter(({ status }) => status === 'APPROVED'),
      id,
      'tutor',
    );
  get('/tutoring/tutors/:id', ({ params }) => books.page(openTutor(params.id!)));

  get('/tutoring/me', ({ account }) => ({
    children: childrenOf(records, account).map(child => ({
      id: child.id,
      name: fullName(child),
      grade: find(records.grades, child.gradeId).name,
    })),
  }));

  get('/tutoring/bookings', ({ account }) =>
    bookings.flatMap(booking => {
      // Bookings in which the caller has no side drop out as empty arrays, so the side is worked
      // out once and used for both the choice and the summary.
      const side = books.sideOf(booking, account);
      return side ? [books.summary(booking, side)] : [];
    }),
  );
  post('/tutoring/bookings', { body: fields(...REQUEST) }, ({ body, account }) => {
    // The cast changes only the type, so the checks below are what tests the values.
    const request = body as BookingRequest;
    const tutor = openTutor(request.tutorId).facts;
    // Any truthy value passes, so an empty string counts as not given. The first check to fail
    // ends the request, and naming a field ties the message to that input.
    const check = (isRight: unknown, message: string, field?: keyof BookingRequest) =>
      isRight || refuse('VALIDATION_FAILED', message, field && [{ field, message }]);
    check(request.childName, 'Enter the name of the child.', 'childName');
    check(request.childGrade, 'Enter the grade of the child.', 'childGrade');
    check(tutor.subjects.includes(request.subject), 'This tutor does not teach that subject.');
    // Any mode other than ONLINE is taken as lessons at home, which is also when an address is
    // needed.
    check(
      request.mode === 'ONLINE' ? tutor.teachesOnline : tutor.teachesHome,
      'This tutor does not teach there.',
    );
    check(request.mode === 'ONLINE' || request.address, 'Say where the lessons happen.', 'address');
    // Three lessons a week need exactly three entries in the schedule.
    check(request.schedule.length === request.lessonsPerWeek, 'Choose a day for each lesson.');
    // Two digits each on a 24-hour clock: 09:05 and 23:59 pass, 9:05 and 24:00 do not.
    check(
      request.schedule.every(({ time }) => /^([01]\d|2[0-3]):[0-5]\d$/.test(time)),
      'Enter the time of each lesson like 17:00.',
    );
    // Today itself is still allowed.
    check(request.startDate >= daysAfter(now(), 0), 'Lessons cannot start in the past.');
    return { id: books.add(account.id, request).id };
  });

  get('/tutoring/bookings/:id', ({ params, account }) => answer(bookingOf(params), account));

  /** A step of one side, open in some states of the booking. */
  const step = (
    name: string,
    side: BookingSide | undefined,
    statuses: string[],
    take: (booking: Booking, body: any, mine: BookingSide, params: Record<string, string>) => void,
  ) =>
    post(
      `/tutoring/bookings/:id/${name}`,
      { body: fields('reason', 'body', 'method', 'reference', 'receiptFileId') },
      ({ params, body, account }) => {
        const booking = bookingOf(params);
        // The call to own is an argument, so it finishes before take begins and a refused step
        // changes nothing. The side it returns is handed on to the step.
        take(booking, body, own(booking, account, side, ...statuses), params);
        // Answers without naming statuses, because the booking may just have left the ones that
        // allowed the step.
        return answer(booking, account);
      },
    );

  // The package added here is what the family pays next, through the pay step below.
  step('accept', 'TUTOR', ['APPROVED'], booking => {
    booking.status = 'ACCEPTED';
    books.addPackage(booking);
  });
  step('decline', 'TUTOR', ['APPROVED'], (booking, { reason }) =>
    Object.assign(booking, { status: 'DECLINED', statusNote: reason }),
  );
  // The family can cancel until the booking is ACTIVE; after that only end is left. The tutor
  // declines while it is APPROVED and uses end once it is accepted.
  step('cancel', 'FAMILY', ['REQUESTED', 'APPROVED', 'ACCEPTED'], (booking, { reason }) =>
    books.close(booking, 'CANCELLED', reason),
  );
  step('end', undefined, ['ACCEPTED', 'ACTIVE'], (booking, { reason }) =>
    books.close(booking, 'ENDED', reason),
  );
  step('renew', 'FAMILY', ['ACTIVE'], booking => {
    // One month that is not PAID is enough to refuse, so renewing cannot pile up unpaid months.
    if (booking.packages.some(({ status }) => status !== 'PAID')) {
      refuse('CONFLICT', 'The next month is waiting to be paid already.');
    }
    books.addPackage(booking);
  });
  // Writing stays possible after the end, but not before approval or once declined or cancelled.
  // The sender's side comes from own, not from the body.
  step('messages', undefined, ['APPROVED', 'ACCEPTED', 'ACTIVE', 'ENDED'], (booking, { body }, side) =>
    booking.messages.push({ id: randomUUID(), side, body, at: now().toISOString() }),
  );
  step(
    'packages/:packageId/pay',
    'FAMILY',
    ['ACCEPTED', 'ACTIVE'],
    (booking, body: PackagePayment, _, params) => {
      // Searched only in this booking, so the id of another booking's month does not match.
      const month = find(booking.packages, params.packageId!, 'month');
      // A rejected payment may be sent again, which clears the note of the rejection. A month that
      // is SUBMITTED or PAID is closed to this step.
      if (!['AWAITING_PAYMENT', 'REJECTED'].includes(month.status)) refuse('CONFLICT', 'This month is paid.');
      Object.assign(month, {
        status: 'SUBMITTED',
        payMethod: body.method,
        payReference: body.reference,
        receiptFileId: body.receiptFileId,
        rejectNote: null,
      });
    },
  );
  put('/tutoring/bookings/:id/review', { body: fields('rating', 'comment') }, ({ params, body, account }) => {
    const booking = bookingOf(params);
    // Called only for its checks; the side it returns is not needed.
    own(booking, account, 'FAMILY', 'ACTIVE', 'ENDED');
    // A booking holds one review, so sending another replaces the first.
    booking.review = { rating: body.rating, comment: body.comment };
    return answer(booking, account);
  });

  /** A step with a lesson, open to one side or to both while the lesson is in this state. */
  const lessonStep = (
    name: string,
    side: BookingSide | undefined,
    status: string,
    take: (lesson: Booking['lessons'][number], body: any, mine: BookingSide) => void,
  ) =>
    post(
      `/tutoring/lessons/:id/${name}`,
      { body: fields('note', 'reason', 'startsAt') },
      ({ params, body, account }) => {
        // The path carries only the lesson's id, so all bookings are searched and the one that
        // holds the lesson comes back with it.
        const { booking, found } = within(bookings, 'lessons', params.id!);
        // Looks at the side alone. Whether the step is open depends on the state of the lesson,
        // not on that of the booking.
        const mine = own(booking, account, side);
        if (found.status !== status) refuse('CONFLICT', 'This lesson has moved on meanwhile.');
        take(found, body, mine);
        return answer(booking, account);
      },
    );

  // Only a lesson marked as done can be confirmed or disputed by the family, so this step comes
  // before both.
  lessonStep('done', 'TUTOR', 'SCHEDULED', (lesson, { note }) => {
    if (!hasStarted(lesson)) refuse('CONFLICT', 'This lesson has not started yet.');
    Object.assign(lesson, { status: 'DONE', tutorNote: note });
  });
  lessonStep('confirm', 'FAMILY', 'DONE', lesson => {
    lesson.status = 'CONFIRMED';
  });
  lessonStep('dispute', 'FAMILY', 'DONE', (lesson, { reason }) =>
    Object.assign(lesson, { status: 'DISPUTED', disputeReason: reason }),
  );
  lessonStep('cancel', undefined, 'SCHEDULED', (lesson, { reason }, side) => {
    // Only the family can be late. At 20:00, cancelling a lesson set for 07:00 the next morning
    // leaves 11 hours, so it is not credited; one at 08:00 leaves exactly 12 and is. A tutor's
    // cancellation is credited at any time.
    const isLate = side === 'FAMILY' && Date.parse(lesson.startsAt) - now().getTime() < HALF_A_DAY;
    Object.assign(lesson, { status: 'CANCELLED', cancelReason: reason, credited: !isLate });
  });
  lessonStep('reschedule', undefined, 'SCHEDULED', (lesson, { startsAt }) => {
    // Compares text, which follows the order of time as long as startsAt has the same UTC form
    // that toISOString gives.
    if (startsAt <= now().toISOString()) refuse('VALIDATION_FAILED', 'Choose a time that is still to come.');
    lesson.startsAt = startsAt;
  });
  post('/tutoring/lessons/:id/room', ({ params, account }) => {
    // Open to both sides, whatever the state of the booking or the lesson.
    own(within(bookings, 'lessons', params.id!).booking, account);
    return { path: `/tutoring/room/${params.id}?ticket=${randomUUID()}` };
  });
};

export default tutoring;
