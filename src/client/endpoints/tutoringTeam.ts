/*
 * Gives the tutoring team its requests under "/platform/tutoring": choosing tutors, ruling on
 * bookings, checking payments, settling disputed lessons and paying tutors. Work on a booking,
 * package or lesson answers with the whole booking, so a caller can replace its copy instead of
 * patching it. The lists and the tutor calls leave the answer's type to the caller.
 */
import { api, path, type Body } from '../adapter';
import type { TutoringBooking } from './tutoring';

/**
 * The same type that families and tutors receive, so changing a field in it affects both sides.
 */
type Booking = TutoringBooking;

/** Tutoring as the service's own team runs it. */
export const tutoringTeam = {
  summary: <T>() => api.get<T>('/platform/tutoring/summary'),

  tutors: <T>(status?: string) => api.get<T>('/platform/tutoring/tutors', { query: { status } }),
  tutor: <T>(id: string) => api.get<T>(path`/platform/tutoring/tutors/${id}`),
  interview: <T>(id: string, body: Body) =>
    api.post<T>(path`/platform/tutoring/tutors/${id}/interview`, body),
  decide: <T>(id: string, body: Body) => api.post<T>(path`/platform/tutoring/tutors/${id}/decide`, body),

  bookings: <T>(status?: string) => api.get<T>('/platform/tutoring/bookings', { query: { status } }),
  booking: (id: string) => api.get<Booking>(path`/platform/tutoring/bookings/${id}`),
  // The reason may be null here but not in reject; the key is sent either way.
  approve: (id: string, reason: string | null) =>
    api.post<Booking>(path`/platform/tutoring/bookings/${id}/approve`, { reason }),
  reject: (id: string, reason: string) =>
    api.post<Booking>(path`/platform/tutoring/bookings/${id}/reject`, { reason }),
  end: (id: string, reason: string) =>
    api.post<Booking>(path`/platform/tutoring/bookings/${id}/end`, { reason }),
  message: (id: string, body: string) =>
    api.post<Booking>(path`/platform/tutoring/bookings/${id}/messages`, { body }),

  payments: <T>() => api.get<T>('/platform/tutoring/payments'),
  // This and the next two calls take the id of a package, found in the booking's packages, and not
  // the booking's own.
  verify: (packageId: string) => api.post<Booking>(path`/platform/tutoring/packages/${packageId}/verify`),
  rejectPayment: (packageId: string, reason: string) =>
    api.post<Booking>(path`/platform/tutoring/packages/${packageId}/reject`, { reason }),
  refunded: (packageId: string, reference: string) =>
    api.post<Booking>(path`/platform/tutoring/packages/${packageId}/refunded`, { reference }),

  disputes: <T>() => api.get<T>('/platform/tutoring/lessons/disputed'),
  // Takes a lesson's id and accepts just the two outcomes; the note is required for both.
  resolve: (lessonId: string, outcome: 'CONFIRM' | 'VOID', note: string) =>
    api.post<Booking>(path`/platform/tutoring/lessons/${lessonId}/resolve`, { outcome, note }),

  payouts: <T>() => api.get<T>('/platform/tutoring/payouts'),
  payTutor: (tutorId: string, reference: string, note: string | null) =>
    api.post('/platform/tutoring/payouts', { tutorId, reference, note }),
  settings: <T>() => api.get<T>('/platform/tutoring/settings'),
  saveSettings: <T>(body: Body) => api.put<T>('/platform/tutoring/settings', body),
  // Works in both directions: true hides the review and false shows it again.
  hideReview: (reviewId: string, hidden: boolean) =>
    api.patch(path`/platform/tutoring/reviews/${reviewId}`, { hidden }),
};
