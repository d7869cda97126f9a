/*
 * Describes a tutor's application as the team's endpoint returns it, and gives the cache key that
 * its readers and writers share.
 */
import type { StoredFile } from '../profile';

/** A tutor with everything that the team checks and keeps. */
export interface TutorApplication {
  firstName: string;
  lastName: string;
  photo: StoredFile | null;
  headline: string | null;
  bio: string | null;
  email: string | null;
  phone: string | null;
  /**
   * `Vetting` acts on SUBMITTED, INTERVIEW, APPROVED and SUSPENDED. As a plain string, a misspelt
   * status is not caught by the compiler.
   */
  status: string;
  /**
   * Approval stays disabled until this is empty.
   */
  missing: string[];
  /** What the tutor was told with the last decision. */
  reviewNote: string | null;
  /** For the team only. */
  interviewNotes: string | null;
  /**
   * Null is shown as not booked yet.
   */
  interview: { at: string; place: string | null } | null;
  nationalId: StoredFile | null;
  studentId: StoredFile | null;
  certificate: StoredFile | null;
  qualification: string | null;
  institution: string | null;
  fieldOfStudy: string | null;
  year: number | null;
  subjects: string[];
  gradeBands: string[];
  teachesHome: boolean;
  teachesOnline: boolean;
  area: string | null;
  city: string | null;
  hourlyRate: number | null;
  payoutMethod: string | null;
  payoutBank: string | null;
  payoutAccount: string | null;
  payoutAccountName: string | null;
  bookings: { id: string; reference: string; subject: string; childName: string; status: string }[];
  reviews: { id: string; rating: number; comment: string | null; at: string; hidden: boolean }[];
  payouts: { id: string; amount: number; lessonsCount: number; paidAt: string; reference: string }[];
}

/**
 * React Query matches keys by their beginning, so invalidating `['tutoring-team']` reaches each
 * tutor's entry too.
 */
export const applicationKey = (id: string) => ['tutoring-team', 'tutor', id];
