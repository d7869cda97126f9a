import { api, path, type Body, type Query } from '../adapter';

/** Who looks at a booking or wrote a message: the family, the tutor, or the service's tutoring team. */
export type BookingSide = 'FAMILY' | 'TUTOR' | 'VORL';

/** A tutor in the list of all. Amounts are plain numbers of birr throughout tutoring. */
export interface TutorCard {
  id: string;
  name: string;
  photoUrl: string | null;
  subjects: string[];
  ratingCount: number;
  ratingAvg: number;
  /** 0 or null where none is set. */
  hourlyRate: number | null;
}

/** A tutor as families see them. */
export interface TutorPage extends TutorCard {
  headline: string | null;
  bio: string | null;
  lessonsTaught: number;
  experienceYears: number;
  gradeBands: string[];
  languages: string[];
  teachesHome: boolean;
  teachesOnline: boolean;
  area: string | null;
  city: string | null;
  /** Such as "MON_EVENING". */
  availability: string[];
  reviews: { id: string; rating: number; by: string; comment: string | null; at: string }[];
}

export interface TutoringOptions {
  subjects: string[];
  gradeBands: string[];
  languages: string[];
  qualifications: string[];
  days: string[];
  dayParts: string[];
  /** The least and the most that a tutor may ask for an hour. */
  rate: { min: number; max: number };
}

/** The children whom the school knows of the signed-in account. */
export interface TutoringAccount {
  children: { id: string; name: string; grade: string | null }[];
}

export interface BookingSummary {
  id: string;
  side: BookingSide;
  status: string;
  subject: string;
  childName: string;
  family: { name: string };
  tutor: { name: string; photoUrl: string | null };
  toPay: boolean | number;
  toConfirm: number;
  toMark: number;
  /** Some servers send the bare instant. */
  nextLesson: { startsAt: string } | string | null;
}

export interface BookingRequest {
  tutorId: string;
  studentId: string | null;
  childName: string;
  childGrade: string;
  subject: string;
  mode: string;
  address: string | null;
  lessonsPerWeek: number;
  lessonMinutes: number;
  schedule: LessonSlot[];
  /** "YYYY-MM-DD" */
  startDate: string;
  note: string | null;
}

/** When a weekly lesson is: the code of the day, and "HH:MM". */
export interface LessonSlot {
  day: string;
  time: string;
}

export interface TutoringBooking {
  id: string;
  reference: string;
  side: BookingSide;
  status: string;
  /** Why it was closed. */
  statusNote: string | null;
  subject: string;
  childName: string;
  childGrade: string;
  mode: string;
  /** Null while it is kept from the tutor, until the first payment. */
  address: string | null;
  lessonsPerWeek: number;
  lessonMinutes: number;
  schedule: LessonSlot[];
  startDate: string;
  lessonPrice: number;
  tutorLessonShare?: number | null;
  commissionPct?: number | null;
  note: string | null;
  /** All but the name is for the tutoring team. */
  family: { name: string; email?: string | null; phone?: string | null; fromSchool?: boolean };
  tutor: { name: string; photoUrl: string | null };
  packages: TutoringPackage[];
  lessons: TutoringLesson[];
  messages: TutoringMessage[];
  /** The addresses of the receipt photos, by package. */
  receipts: Record<string, string>;
  payment: {
    accounts: PaymentAccount[];
    instructions: string | null;
    refundPolicy: string | null;
  } | null;
  canReview: boolean;
  review: { rating: number; comment: string | null } | null;
}

/** A month of lessons, paid in advance. */
export interface TutoringPackage {
  id: string;
  status: string;
  amount?: number | null;
  tutorShare?: number | null;
  commission?: number | null;
  lessonsCount: number;
  periodStart: string;
  /** Free lessons carried over into it. */
  creditLessons: number | null;
  rejectNote: string | null;
  verifiedAt: string | null;
  /** Null while nothing is to be given back; 0 counts as a refund. */
  refundAmount: number | null;
  refundedAt: string | null;
  payMethod: string | null;
  payReference: string | null;
}

export interface TutoringLesson {
  id: string;
  startsAt: string;
  status: string;
  /** Its video room can be entered now. */
  callOpen: boolean;
  tutorNote: string | null;
  autoConfirmed: boolean;
  disputeReason: string | null;
  resolution: string | null;
  cancelReason: string | null;
  /** It became a free lesson of the next month. */
  credited: boolean;
}

export interface TutoringMessage {
  id: string;
  side: BookingSide;
  mine: boolean;
  body: string;
  at: string;
}

export interface PaymentAccount {
  method: string;
  label: string;
  accountName: string;
  accountNumber: string;
}

export interface PackagePayment {
  method: string;
  reference: string;
  receiptFileId: string | null;
}

type Booking = TutoringBooking;

/** Tutoring as families and tutors use it. Whoever changes a booking gets all of it back, as their side sees it. */
export const tutoring = {
  options: () => api.get<TutoringOptions>('/tutoring/options'),
  browse: (query?: Query) => api.get<{ items: TutorCard[]; total: number }>('/tutoring/tutors', { query }),
  tutor: (id: string) => api.get<TutorPage>(path`/tutoring/tutors/${id}`),
  signup: (body: Body) => api.post('/tutoring/signup', body),
  me: () => api.get<TutoringAccount>('/tutoring/me'),

  bookings: () => api.get<BookingSummary[]>('/tutoring/bookings'),
  book: (body: BookingRequest) => api.post<{ id: string }>('/tutoring/bookings', body),
  booking: (id: string) => api.get<Booking>(path`/tutoring/bookings/${id}`),
  cancel: (id: string, reason: string) =>
    api.post<Booking>(path`/tutoring/bookings/${id}/cancel`, { reason }),
  accept: (id: string) => api.post<Booking>(path`/tutoring/bookings/${id}/accept`),
  decline: (id: string, reason: string) =>
    api.post<Booking>(path`/tutoring/bookings/${id}/decline`, { reason }),
  end: (id: string, reason: string) => api.post<Booking>(path`/tutoring/bookings/${id}/end`, { reason }),
  pay: (id: string, packageId: string, body: PackagePayment) =>
    api.post<Booking>(path`/tutoring/bookings/${id}/packages/${packageId}/pay`, body),
  renew: (id: string) => api.post<Booking>(path`/tutoring/bookings/${id}/renew`),
  message: (id: string, body: string) => api.post<Booking>(path`/tutoring/bookings/${id}/messages`, { body }),
  review: (id: string, rating: number, comment: string | null) =>
    api.put<Booking>(path`/tutoring/bookings/${id}/review`, { rating, comment }),

  markDone: (lessonId: string, note: string) =>
    api.post<Booking>(path`/tutoring/lessons/${lessonId}/done`, { note }),
  confirm: (lessonId: string) => api.post<Booking>(path`/tutoring/lessons/${lessonId}/confirm`),
  dispute: (lessonId: string, reason: string) =>
    api.post<Booking>(path`/tutoring/lessons/${lessonId}/dispute`, { reason }),
  cancelLesson: (lessonId: string, reason: string) =>
    api.post<Booking>(path`/tutoring/lessons/${lessonId}/cancel`, { reason }),
  reschedule: (lessonId: string, startsAt: string) =>
    api.post<Booking>(path`/tutoring/lessons/${lessonId}/reschedule`, { startsAt }),
  roomTicket: (lessonId: string) => api.post<{ path: string }>(path`/tutoring/lessons/${lessonId}/room`),

  tutorHome: <T>() => api.get<T>('/tutoring/tutor/home'),
  myProfile: <T>() => api.get<T>('/tutoring/tutor/profile'),
  saveProfile: <T>(body: Body) => api.put<T>('/tutoring/tutor/profile', body),
  submitProfile: () => api.post('/tutoring/tutor/profile/submit'),

  room: (id: string) => api.get(path`/tutoring/room/${id}`),
  signal: (id: string, body: Body) => api.post(path`/tutoring/room/${id}/signal`, body),
  inbox: (id: string, since: string | number) =>
    api.get(path`/tutoring/room/${id}/inbox`, { query: { since: String(since) } }),
};
