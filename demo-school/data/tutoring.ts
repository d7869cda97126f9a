/*
 * Runs the bookings of tutors by families: the request, the monthly packages paid in advance, the
 * lessons that payment creates, refunds, and what the tutor is owed. tutoringOf keeps the lists
 * and settings in one closure and returns them with the functions that work on them, after filling
 * in demo bookings. A booking begins with add, addPackage puts a month on it, payFor turns that
 * month into lessons, and close calls off the rest. view and summary then cut the stored booking
 * down to what one side may see. Money is worked out from the lesson price fixed at booking, with
 * the commission taken off when a share is asked for.
 */
import { randomUUID } from 'node:crypto';
import type {
  BookingRequest,
  BookingSide,
  PaymentAccount,
  TutoringBooking,
  TutoringLesson,
  TutoringMessage,
  TutoringPackage,
  TutorCard,
  TutorPage,
} from '@/client/endpoints/tutoring';
import { find, refuse, type School } from '../area';
import { accountNamed, type Account } from './accounts';
import { filesOf } from './files';
import { idOf } from './ids';
import { ago, daysAfter } from './moments';
import { fullName } from './people';
import { perSchool } from './perSchool';
import { childrenOf } from './pupils';
import { photographedSlip } from './slips';
import { fileOf, shownName, tutorsOf, type Tutor } from './tutors';

/**
 * What is stored beyond the shared type. The receipt's file id does not leave in a package; view
 * turns it into an address for the team.
 */
export interface StoredPackage extends TutoringPackage {
  amount: number;
  receiptFileId: string | null;
}

export interface Booking extends Omit<BookingRequest, 'studentId'> {
  id: string;
  reference: string;
  familyId: string;
  status: string;
  statusNote: string | null;
  /**
   * Fixed when the booking is made, so a tutor who changes the hourly rate later does not change
   * months already agreed.
   */
  lessonPrice: number;
  packages: StoredPackage[];
  lessons: TutoringLesson[];
  messages: Omit<TutoringMessage, 'mine'>[];
  review: TutoringBooking['review'];
}

/**
 * The order follows getUTCDay, where 0 is Sunday; payFor looks the day up by that number.
 */
const DAYS = ['SUN', 'MON', 'TUE', 'WED', 'THU', 'FRI', 'SAT'];

const PAY_TO: PaymentAccount[] = [
  { method: 'TELEBIRR', label: 'telebirr', accountName: 'Vorl Rured', accountNumber: '0911 000 200' },
  { method: 'BANK', label: 'Bank of Abay', accountName: 'Vorl Rured', accountNumber: '1000 2233 4455' },
];

/** Money that was sent to a tutor, and the lessons that it was for. */
export interface Payout {
  id: string;
  tutorId: string;
  amount: number;
  lessonsCount: number;
  /**
   * These ids are what marks lessons as paid out: owedTo leaves out each lesson listed here.
   */
  lessonIds: string[];
  paidAt: string;
  sentTo: string;
  reference: string;
}

/** Tutors, and what families have booked with them. */
export const tutoringOf = perSchool(school => {
  const { records, now } = school;
  const tutors = tutorsOf(school);
  const settings = {
    /** What the service keeps of each lesson. */
    commissionPct: 15,
    autoConfirmHours: 48,
    paymentAccounts: PAY_TO,
    paymentInstructions: 'Write the reference of the booking in the note of the transfer.' as string | null,
    refundPolicy: 'Lessons that are not given are refunded.' as string | null,
  };

  const bookings: Booking[] = [];
  // Numbers come from the length of the list, so ids and references stay unique only as long as no
  // booking is removed. The price is rounded to a whole amount: 333 an hour for 90 minutes is
  // 499.5, so 500. A tutor without a rate gives 0. The student id is dropped and not stored.
  const add = (familyId: string, { studentId: _, ...request }: BookingRequest): Booking => {
    const { hourlyRate } = find(tutors, request.tutorId, 'tutor').facts;
    const number = bookings.length + 1;
    const booking: Booking = {
      ...request,
      id: idOf('tutoring', number),
      reference: `VT-${1040 + number}`,
      familyId,
      status: 'REQUESTED',
      statusNote: null,
      lessonPrice: Math.round(((hourlyRate ?? 0) * request.lessonMinutes) / 60),
      packages: [],
      lessons: [],
      messages: [],
      review: null,
    };
    // Newest first, which is also the order in which lessonsOf and within go through the bookings.
    bookings.unshift(booking);
    return booking;
  };

  /** Free lessons that were taken off no month yet. */
  const creditOf = ({ packages, lessons }: Booking) =>
    lessons.filter(({ credited }) => credited).length -
    packages.reduce((sum, month) => sum + (month.status === 'CANCELLED' ? 0 : (month.creditLessons ?? 0)), 0);

  /** The next month of lessons, to be paid in advance. Free lessons of the month before are taken off. */
  const addPackage = (booking: Booking) => {
    const { packages, lessonsPerWeek, lessonPrice, startDate } = booking;
    const lessonsCount = lessonsPerWeek * 4;
    // Read before the push, since the new month then counts as having used these lessons. With 2
    // lessons a week at 200 and one free lesson, the month has 8 lessons and costs 200 * 7 = 1400.
    const creditLessons = creditOf(booking);
    packages.push({
      id: idOf('tutoring package', `${booking.reference} ${packages.length + 1}`),
      status: 'AWAITING_PAYMENT',
      amount: lessonPrice * (lessonsCount - creditLessons),
      lessonsCount,
      periodStart: daysAfter(startDate, packages.length * 28),
      creditLessons,
      rejectNote: null,
      verifiedAt: null,
      refundAmount: null,
      refundedAt: null,
      payMethod: null,
      payReference: null,
      receiptFileId: null,
    });
  };

  /** The money of a month is there: its lessons are booked. */
  const payFor = (booking: Booking, month: StoredPackage) => {
    Object.assign(month, { status: 'PAID', verifiedAt: now().toISOString() });
    // Money can arrive after the booking was closed. The month is still recorded as paid, but the
    // whole amount is set down for refund and no lessons are made.
    if (/ENDED|CANCELLED/.test(booking.status)) {
      month.refundAmount = month.amount;
      return;
    }
    booking.status = 'ACTIVE';
    // In 28 days each weekday falls exactly four times, so two weekly slots give 8 lessons,
    // matching the lessonsCount of a booking for two a week. Going day by day also adds the
    // lessons by date, which summary relies on to find the next one.
    for (let offset = 0; offset < 28; offset++) {
      const day = daysAfter(month.periodStart, offset);
      for (const slot of booking.schedule) {
        // A date without a time is read as UTC, so the weekday must be taken in UTC too. Local
        // time could shift it by a day.
        if (DAYS[new Date(day).getUTCDay()] !== slot.day) continue;
        // Slot times are meant at UTC+3, wherever the server runs: 09:00 is stored as 06:00Z.
        const startsAt = new Date(`${day}T${slot.time}:00+03:00`).toISOString();
        booking.lessons.push({
          id: idOf('tutoring lesson', `${booking.reference} ${startsAt}`),
          startsAt,
          status: 'SCHEDULED',
          callOpen: false,
          tutorNote: null,
          autoConfirmed: false,
          disputeReason: null,
          resolution: null,
          cancelReason: null,
          credited: false,
        });
      }
    }
  };

  // Gives null to an account that has no part in the booking. The team's side is not found here,
  // so a caller has to pass it to view itself.
  const sideOf = (booking: Booking, account: Account): BookingSide | null => {
    if (booking.familyId === account.id) return 'FAMILY';
    return find(tutors, booking.tutorId).accountId === account.id ? 'TUTOR' : null;
  };
  // Both texts come from toISOString, in UTC and of equal form, so comparing them as text compares
  // the times.
  const hasStarted = ({ startsAt }: TutoringLesson) => startsAt <= now().toISOString();

  /** Calls off what is still to come. What was paid for it goes back. */
  const close = (booking: Booking, status: 'ENDED' | 'CANCELLED', reason: string) => {
    const { packages, lessons, lessonPrice } = booking;
    // Lessons that have begun stay as they are, even when nobody has marked them yet.
    const coming = lessons.filter(lesson => lesson.status === 'SCHEDULED' && !hasStarted(lesson));
    for (const lesson of coming) Object.assign(lesson, { status: 'CANCELLED', cancelReason: reason });
    for (const month of packages) {
      // This comes before the refund is worked out, because creditOf passes over cancelled months
      // and so gives back the free lessons an unpaid month had used. A SUBMITTED month is left
      // alone; if it is approved later, payFor refunds it in full.
      if (/AWAITING_PAYMENT|REJECTED/.test(month.status)) month.status = 'CANCELLED';
    }
    // Five lessons to come and one unused free lesson at 200 make 1200. The lessons cancelled
    // above are not flagged as credited, so none is counted twice.
    const refundAmount = lessonPrice * (coming.length + creditOf(booking));
    const lastPaid = packages.findLast(month => month.status === 'PAID');
    // The whole sum goes on the latest paid month, even if the lessons belong to several. With
    // nothing to give back, its refundAmount is not touched.
    if (lastPaid && refundAmount) lastPaid.refundAmount = refundAmount;
    Object.assign(booking, { status, statusNote: reason });
  };

  /** A video room opens ten minutes before its lesson and closes three hours later. */
  const isOpen = ({ startsAt, status }: TutoringLesson) => {
    // Minutes since the start, negative before it. For a lesson at 17:00 the room is open at 16:51
    // (-9) and shut at 20:00 (180). Once the lesson has any status but SCHEDULED it is shut as
    // well.
    const minutes = (now().getTime() - Date.parse(startsAt)) / 60_000;
    return status === 'SCHEDULED' && minutes > -10 && minutes < 180;
  };

  const photoOf = (tutor: Tutor) => fileOf(school, tutor.facts.photoFileId)?.url ?? null;
  // With 15 percent kept, 200 leaves 170. The result is not rounded. The percentage is read at
  // each call, so changing the setting also changes the shares shown for earlier bookings.
  const shareOf = (amount: number) => (amount * (100 - settings.commissionPct)) / 100;

  /** A booking as one of its sides sees it. */
  const view = (booking: Booking, side: BookingSide): TutoringBooking => {
    // Whatever is not taken out here goes to each side through rest. A new field of Booking that
    // only some may see has to be named in this line and decided on below.
    const { familyId, tutorId, packages, lessons, messages, address, lessonPrice, ...rest } = booking;
    const family = find(records.accounts, familyId);
    const tutor = find(tutors, tutorId);
    const isTeam = side === 'VORL';
    // One verified month is enough, and it stays enough after the booking ends. Until then the
    // tutor gets null for the address.
    const isPaid = packages.some(({ verifiedAt }) => verifiedAt);
    // Figures that a side may not see are undefined, not 0. The stored callOpen is replaced here
    // by the state at this moment, and only for online bookings. Contact details and receipts go
    // to the team alone.
    return {
      ...rest,
      side,
      address: side === 'TUTOR' && !isPaid ? null : address,
      lessonPrice,
      tutorLessonShare: side === 'TUTOR' ? shareOf(lessonPrice) : undefined,
      commissionPct: isTeam ? settings.commissionPct : undefined,
      family: {
        name: family.displayName,
        ...(isTeam && {
          email: family.email,
          phone: family.phone,
          fromSchool: family.roles.includes('PARENT'),
        }),
      },
      tutor: { name: shownName(tutor), photoUrl: photoOf(tutor) },
      packages: packages.map(({ receiptFileId: _, amount, ...month }) => ({
        ...month,
        amount,
        tutorShare: side === 'FAMILY' ? undefined : shareOf(amount),
        commission: isTeam ? amount - shareOf(amount) : undefined,
      })),
      lessons: lessons.map(lesson => ({ ...lesson, callOpen: booking.mode === 'ONLINE' && isOpen(lesson) })),
      messages: messages.map(message => ({ ...message, mine: message.side === side })),
      receipts: Object.fromEntries(
        packages.flatMap(({ id, receiptFileId }) =>
          receiptFileId && isTeam ? [[id, addressOf(school, receiptFileId)]] : [],
        ),
      ),
      payment:
        side === 'FAMILY'
          ? {
              accounts: settings.paymentAccounts,
              instructions: settings.paymentInstructions,
              refundPolicy: settings.refundPolicy,
            }
          : null,
      canReview: side === 'FAMILY' && lessons.some(({ status }) => status === 'CONFIRMED'),
    };
  };

  const summary = (booking: Booking, side: BookingSide) => {
    // Taken from view, so that the list of bookings hides the same things as the full booking.
    const { id, status, subject, childName, family, tutor, lessons } = view(booking, side);
    const count = (fits: (lesson: TutoringLesson) => boolean) => lessons.filter(fits).length;
    // The first match is the nearest lesson only because payFor adds them in order of date.
    const next = lessons.find(lesson => lesson.status === 'SCHEDULED' && !hasStarted(lesson));
    // A SUBMITTED month is not to be paid, since its payment is already waiting for a check. Each
    // counter is 0 for the side that cannot act on it.
    return {
      id,
      side,
      status,
      subject,
      childName,
      family,
      tutor,
      toPay:
        side === 'FAMILY' &&
        booking.packages.some(month => ['AWAITING_PAYMENT', 'REJECTED'].includes(month.status)),
      toConfirm: side === 'FAMILY' ? count(lesson => lesson.status === 'DONE') : 0,
      toMark: side === 'TUTOR' ? count(lesson => lesson.status === 'SCHEDULED' && hasStarted(lesson)) : 0,
      nextLesson: next ? { startsAt: next.startsAt } : null,
    };
  };

  // A family in the middle of its first month, and one whose tutor has just accepted.
  const mother = accountNamed(records, 'parent');
  const [youngest, eldest] = [childrenOf(records, mother)[0]!, childrenOf(records, mother).at(-1)!];
  // The tutor is a position in the tutors list, so reordering that list changes who teaches in
  // these bookings, and at what price.
  const request = (tutor: number, child: typeof eldest, rest: Partial<BookingRequest>): BookingRequest => ({
    tutorId: tutors[tutor]!.id,
    studentId: child.id,
    childName: fullName(child),
    childGrade: find(records.grades, child.gradeId).name,
    subject: tutors[tutor]!.facts.subjects[0]!,
    mode: 'HOME',
    address: 'Bole, behind Medhanialem church, the green gate',
    lessonsPerWeek: 2,
    lessonMinutes: 60,
    schedule: [
      { day: 'TUE', time: '09:00' },
      { day: 'THU', time: '17:00' },
    ],
    startDate: daysAfter(now(), -8),
    note: 'She is shy at first.',
    ...rest,
  });
  const running = add(mother.id, request(0, eldest, { mode: 'ONLINE', address: null }));
  addPackage(running);
  payFor(running, running.packages[0]!);
  // Of three lessons begun, the first is confirmed automatically, the second is done and waits for
  // the family, and the last stays scheduled for the tutor to mark.
  running.lessons.filter(hasStarted).forEach((lesson, index, started) => {
    if (index === started.length - 1) return;
    Object.assign(lesson, {
      status: index ? 'DONE' : 'CONFIRMED',
      autoConfirmed: !index,
      tutorNote: 'Fractions, and the first word problems.',
    });
  });
  running.messages.push(
    {
      id: randomUUID(),
      side: 'TUTOR',
      body: 'Please have the maths book ready.',
      at: ago(now(), '7d 16:00'),
    },
    { id: randomUUID(), side: 'FAMILY', body: 'We will. Thank you!', at: ago(now(), '7d 16:20') },
  );
  const accepted = add(mother.id, request(1, youngest, { startDate: daysAfter(now(), 3) }));
  accepted.status = 'ACCEPTED';
  addPackage(accepted);

  // What waits for the team: a match, a payment with its receipt, a refund, and a lesson told in two ways.
  const family = accountNamed(records, 'family');
  // The id, name and grade are all overwritten, so nothing of the child passed here ends up in the
  // booking.
  const asked = (tutor: number, childName: string, rest: Partial<BookingRequest> = {}) =>
    add(family.id, request(tutor, eldest, { studentId: null, childName, childGrade: 'Grade 6', ...rest }));
  const told = asked(3, 'Natnael Dawit', { startDate: daysAfter(now(), -20) });
  addPackage(told);
  payFor(told, told.packages[0]!);
  told.lessons.filter(hasStarted).forEach((lesson, index, started) =>
    Object.assign(
      lesson,
      index < started.length - 1
        ? { status: 'CONFIRMED', tutorNote: 'Reading aloud, and ten new words.' }
        : {
            status: 'DISPUTED',
            tutorNote: 'We practised the letters of the first row.',
            disputeReason: 'Nobody came, and nobody rang.',
          },
    ),
  );
  // The second month begins 28 days after the first, so 8 days from now. It costs 8 * 200 = 1600,
  // the sum printed on the slip below; change the rate and the slip must follow.
  addPackage(told);
  Object.assign(told.packages[1]!, {
    status: 'SUBMITTED',
    payMethod: 'TELEBIRR',
    payReference: 'CKL4X8QW2',
    receiptFileId: filesOf(school).keep('receipt.svg', photographedSlip('CKL4X8QW2', '1,600.00')).id,
  });
  const ended = asked(4, 'Sosina Dawit', { startDate: daysAfter(now(), -60) });
  // Set up by hand without payFor, so this booking has no lessons. The refund of 900 is three
  // lessons at 300.
  addPackage(ended);
  Object.assign(ended, { status: 'ENDED', statusNote: 'The family moved to Adama.' });
  Object.assign(ended.packages[0]!, {
    status: 'PAID',
    verifiedAt: ago(now(), '61d 10:00'),
    refundAmount: 900,
  });
  asked(0, 'Natnael Dawit', { startDate: daysAfter(now(), 5) });

  // Eight lessons at 250 less 15 percent are 8 * 212.5 = 1700. No lesson ids are listed, so this
  // payout takes nothing off what owedTo finds.
  const payouts: Payout[] = [
    {
      id: idOf('payout', 1),
      tutorId: tutors[0]!.id,
      amount: 1700,
      lessonsCount: 8,
      lessonIds: [],
      paidAt: ago(now(), '24d 11:00'),
      sentTo: `telebirr ${tutors[0]!.facts.payoutAccount}`,
      reference: 'BAT7Q2M9KX',
    },
  ];
  /** The lessons of a tutor in one of these states, and what the tutor gets for them. */
  const lessonsOf = (tutorId: string, fits: (lesson: TutoringLesson) => boolean) => {
    const lessons = bookings
      .filter(booking => booking.tutorId === tutorId)
      .flatMap(({ lessonPrice, lessons: all }) =>
        all.filter(fits).map(({ id }) => ({ id, share: shareOf(lessonPrice) })),
      );
    return { ids: lessons.map(({ id }) => id), amount: lessons.reduce((sum, { share }) => sum + share, 0) };
  };
  /** Confirmed lessons that no payout was for. */
  const owedTo = (tutorId: string) => {
    // Worked out afresh at each call, so a payout counts as soon as it is in the list with its
    // lesson ids.
    const paid = new Set(payouts.flatMap(({ lessonIds }) => lessonIds));
    return lessonsOf(tutorId, ({ id, status }) => status === 'CONFIRMED' && !paid.has(id));
  };

  const card = (tutor: Tutor): TutorCard => ({
    id: tutor.id,
    name: shownName(tutor),
    photoUrl: photoOf(tutor),
    subjects: tutor.facts.subjects,
    ratingCount: tutor.ratingCount,
    ratingAvg: tutor.ratingAvg,
    hourlyRate: tutor.facts.hourlyRate,
  });
  /** A tutor as families see them: nothing of the papers, the accounts or the notes of the team. */
  const page = (tutor: Tutor): TutorPage => {
    const { facts, ratingCount, reviews } = tutor;
    return {
      ...card(tutor),
      headline: facts.headline,
      bio: facts.bio,
      lessonsTaught: ratingCount * 14,
      experienceYears: facts.experienceYears,
      gradeBands: facts.gradeBands,
      languages: facts.languages,
      teachesHome: facts.teachesHome,
      teachesOnline: facts.teachesOnline,
      area: facts.area,
      city: facts.city,
      availability: facts.availability,
      reviews: reviews.flatMap(({ hidden, ...review }) => (hidden ? [] : [review])),
    };
  };

  return {
    tutors,
    bookings,
    payouts,
    settings,
    add,
    addPackage,
    payFor,
    close,
    sideOf,
    hasStarted,
    view,
    summary,
    shareOf,
    lessonsOf,
    owedTo,
    card,
    page,
  };
});

const addressOf = (school: School, fileId: string) => {
  const files = filesOf(school);
  return files.addressOf(files.find(fileId));
};

/** The booking that one of these lessons or months belongs to, and the record itself. */
export function within<Kind extends 'lessons' | 'packages'>(
  bookings: readonly Booking[],
  kind: Kind,
  id: string,
): { booking: Booking; found: Booking[Kind][number] } {
  for (const booking of bookings) {
    const found = (booking[kind] as Booking[Kind][number][]).find(record => record.id === id);
    if (found) return { booking, found };
  }
  return refuse('NOT_FOUND', 'There is no such record.');
}
