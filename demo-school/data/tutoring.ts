import { randomUUID } from 'node:crypto';
import type {
  BookingRequest,
  BookingSide,
  PaymentAccount,
  TutoringBooking,
  TutoringLesson,
  TutoringMessage,
  TutoringPackage,
  TutorPage,
} from '@/client/endpoints/tutoring';
import { find, refuse, type School } from '../area';
import { accountNamed, type Account } from './accounts';
import { filesOf } from './files';
import { idOf } from './ids';
import { ago, daysAfter } from './moments';
import { BOYS, GIRLS } from './names';
import { perSchool } from './perSchool';
import { childrenOf } from './pupils';

export interface Tutor extends TutorPage {
  /** The account that the tutor signs in with; most of them never do here. */
  accountId: string | null;
}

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
  lessonPrice: number;
  packages: StoredPackage[];
  lessons: TutoringLesson[];
  messages: Omit<TutoringMessage, 'mine'>[];
  review: TutoringBooking['review'];
}

/** What the service keeps of each lesson, in percent. */
const COMMISSION = 15;
const DAYS = ['SUN', 'MON', 'TUE', 'WED', 'THU', 'FRI', 'SAT'];

const PAY_TO: PaymentAccount[] = [
  { method: 'TELEBIRR', label: 'telebirr', accountName: 'Vorl Rured', accountNumber: '0911 000 200' },
  { method: 'BANK', label: 'Bank of Abay', accountName: 'Vorl Rured', accountNumber: '1000 2233 4455' },
];

const TEACHING: readonly (readonly [subjects: string[], rate: number | null, ratings: number])[] = [
  [['MATH', 'PHYSICS', 'HOMEWORK_HELP'], 250, 3],
  [['ENGLISH', 'READING', 'AMHARIC', 'HOMEWORK_HELP'], 180, 12],
  [['CHEMISTRY', 'BIOLOGY'], 333, 0],
  [['AFAAN_OROMO', 'AMHARIC'], 200, 5],
  [['MATH', 'ICT'], 300, 8],
  [['EXAM_PREP', 'MATH', 'ENGLISH', 'PHYSICS'], null, 0],
];

/** Tutors, and what families have booked with them. */
export const tutoringOf = perSchool(school => {
  const { records, now } = school;
  const own = accountNamed(records, 'tutor');
  const tutors = TEACHING.map(([subjects, hourlyRate, ratingCount], index): Tutor => {
    const [first] = (index % 2 ? GIRLS : BOYS)[index * 5 + 2]!;
    const name = index ? `${first} ${'TBAGM'[index - 1]}.` : 'Kaleb G.';
    return {
      id: idOf('tutor', index + 1),
      accountId: index ? null : own.id,
      name,
      photoUrl: null,
      subjects: [...subjects],
      ratingCount,
      ratingAvg: ratingCount && 4 + ((index + 2) % 3) / 3,
      hourlyRate,
      headline: 'Patient, and never without an example',
      bio: 'I teach in small steps, with exercises from the national books. Every month you get a short report.',
      lessonsTaught: ratingCount * 14,
      experienceYears: index + 1,
      gradeBands: ['G5_8', 'G9_10', 'G11_12'],
      languages: ['am', 'en'],
      teachesHome: index !== 2,
      teachesOnline: index !== 1,
      area: 'Bole',
      city: 'Addis Ababa',
      availability: ['MON_EVENING', 'WED_EVENING', 'SAT_MORNING'],
      reviews: ratingCount
        ? [
            {
              id: idOf('review', index),
              rating: 5,
              by: 'Almaz T.',
              comment: 'My daughter now likes fractions.',
              at: ago(now(), '12d 19:00'),
            },
            {
              id: idOf('review', `${index}b`),
              rating: 4,
              by: 'Dawit H.',
              comment: null,
              at: ago(now(), '40d 08:00'),
            },
          ]
        : [],
    };
  });

  const bookings: Booking[] = [];
  const add = (familyId: string, { studentId: _, ...request }: BookingRequest): Booking => {
    const { hourlyRate } = find(tutors, request.tutorId, 'tutor');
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
    bookings.unshift(booking);
    return booking;
  };

  /** The next month of lessons, to be paid in advance. Free lessons of the month before are taken off. */
  const addPackage = (booking: Booking) => {
    const { packages, lessons, lessonsPerWeek, lessonPrice, startDate } = booking;
    const lessonsCount = lessonsPerWeek * 4;
    const used = packages.reduce((sum, month) => sum + (month.creditLessons ?? 0), 0);
    const creditLessons = lessons.filter(({ credited }) => credited).length - used;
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
    booking.status = 'ACTIVE';
    for (let offset = 0; offset < 28; offset++) {
      const day = daysAfter(month.periodStart, offset);
      for (const slot of booking.schedule) {
        if (DAYS[new Date(day).getUTCDay()] !== slot.day) continue;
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

  const sideOf = (booking: Booking, account: Account): BookingSide | null => {
    if (booking.familyId === account.id) return 'FAMILY';
    return find(tutors, booking.tutorId).accountId === account.id ? 'TUTOR' : null;
  };
  const hasStarted = ({ startsAt }: TutoringLesson) => startsAt <= now().toISOString();
  /** A video room opens ten minutes before its lesson and closes three hours later. */
  const isOpen = ({ startsAt, status }: TutoringLesson) => {
    const minutes = (now().getTime() - Date.parse(startsAt)) / 60_000;
    return status === 'SCHEDULED' && minutes > -10 && minutes < 180;
  };

  /** A booking as one of its sides sees it. */
  const view = (booking: Booking, side: BookingSide): TutoringBooking => {
    const { familyId, tutorId, packages, lessons, messages, address, lessonPrice, ...rest } = booking;
    const family = find(records.accounts, familyId);
    const tutor = find(tutors, tutorId);
    const isTeam = side === 'VORL';
    const shareOf = (amount: number) => (amount * (100 - COMMISSION)) / 100;
    const isPaid = packages.some(({ verifiedAt }) => verifiedAt);
    return {
      ...rest,
      side,
      address: side === 'TUTOR' && !isPaid ? null : address,
      lessonPrice,
      tutorLessonShare: side === 'TUTOR' ? shareOf(lessonPrice) : undefined,
      commissionPct: isTeam ? COMMISSION : undefined,
      family: {
        name: family.displayName,
        ...(isTeam && {
          email: family.email,
          phone: family.phone,
          fromSchool: family.roles.includes('PARENT'),
        }),
      },
      tutor: { name: tutor.name, photoUrl: tutor.photoUrl },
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
              accounts: PAY_TO,
              instructions: 'Write the reference of the booking in the note of the transfer.',
              refundPolicy: 'Lessons that are not given are refunded.',
            }
          : null,
      canReview: side === 'FAMILY' && lessons.some(({ status }) => status === 'CONFIRMED'),
    };
  };

  const summary = (booking: Booking, side: BookingSide) => {
    const { id, status, subject, childName, family, tutor, lessons } = view(booking, side);
    const count = (fits: (lesson: TutoringLesson) => boolean) => lessons.filter(fits).length;
    const next = lessons.find(lesson => lesson.status === 'SCHEDULED' && !hasStarted(lesson));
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
  const request = (tutor: number, child: typeof eldest, rest: Partial<BookingRequest>): BookingRequest => ({
    tutorId: tutors[tutor]!.id,
    studentId: child.id,
    childName: `${child.firstName} ${child.middleName}`,
    childGrade: gradeOf(school, child.sectionId),
    subject: tutors[tutor]!.subjects[0]!,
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

  return { tutors, bookings, add, addPackage, payFor, sideOf, hasStarted, view, summary };
});

const addressOf = (school: School, fileId: string) => {
  const files = filesOf(school);
  return files.addressOf(files.find(fileId));
};

const gradeOf = ({ records }: School, sectionId: string) =>
  find(records.grades, find(records.sections, sectionId).gradeId).name;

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
