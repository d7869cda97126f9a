/*
 * Turns work on the pupil register, class placement and promotion into requests under "/students",
 * one adapter call per method, with no state kept between calls. Three kinds of id pass through as
 * plain strings, so the compiler cannot tell them apart: the pupil's, the class's and the
 * enrollment's. Register calls take the pupil's id, while moving and withdrawing take that of an
 * entry in the pupil's enrollments. The type argument T is only the caller's statement about the
 * answer; nothing here checks it at run time.
 */
import { api, path, sendFile, type Form, type FormFile, type Query } from '../adapter';

/** A place in a year group, for one academic year. */
export interface Enrollment {
  /**
   * What moveClass, withdraw and placeInClass expect; it names the place in the year group, not
   * the pupil.
   */
  id: string;
  /** None while the pupil waits for a class. */
  section?: { id: string; name: string } | null;
  gradeLevel?: { id: string; name: string } | null;
  stream?: string | null;
}

/** A pupil, as the school's register lists them. */
export interface StudentRecord {
  id: string;
  firstName: string;
  /** The father's name; the last one is the grandfather's. */
  middleName?: string | null;
  lastName: string;
  fullNameAmharic?: string | null;
  studentNumber: string;
  gender: string;
  photoUrl?: string | null;
  status: string;
  hasSpecialNeeds: boolean;
  /** The current one first. */
  enrollments: Enrollment[];
}

/** The whole record of a pupil. */
export interface StudentDetail extends StudentRecord {
  photoThumbnailUrl?: string | null;
  dateOfBirth: string;
  nationality?: string | null;
  bloodGroup?: string | null;
  admittedOn?: string | null;
  address?: string | null;
  admissionType?: string | null;
  /**
   * May be missing altogether, which is not the same as hasLogin being false, so test for both.
   */
  login?: LoginRecord & { email?: string | null; passwordChanged: boolean };
}

/** Whether somebody can sign in, and whether they have. */
interface LoginRecord {
  hasLogin: boolean;
  active: boolean;
  lastSignedInAt?: string | null;
}

/** The student register, placement into classes and promotion. */
export const students = {
  // Naming T replaces the whole default shape, items included. With the default, total can be
  // missing and needs a fallback.
  list: <T = { items: StudentRecord[]; total?: number }>(query: Query) => api.get<T>('/students', { query }),
  get: <T = StudentDetail>(id: string) => api.get<T>(path`/students/${id}`),
  contacts: <T>(id: string) => api.get<T>(path`/students/${id}/contacts`),
  setPhoto: <T>(id: string, file: FormFile) =>
    sendFile<T>(path`/students/${id}/photo`, file, 'The photograph could not be saved.'),
  // For a delete the reason travels in the request options, since there is no body argument here.
  removePhoto: <T>(id: string, reason: string) => api.delete<T>(path`/students/${id}/photo`, { reason }),
  history: <T>(id: string) => api.get<T>(path`/students/${id}/history`),
  issueLogin: <T>(id: string, body?: Form<'issueStudentLogin'>) =>
    api.post<T>(path`/students/${id}/login`, body),
  revokeLogin: <T>(id: string, reason: string) => api.delete<T>(path`/students/${id}/login`, { reason }),
  admit: <T>(body: Form<'enrollStudent'>) => api.post<T>('/students', body),
  update: <T>(id: string, body: Form<'updateStudent'>) => api.patch<T>(path`/students/${id}`, body),
  linkGuardian: <T>(id: string, body: Form<'linkGuardian'>) =>
    api.post<T>(path`/students/${id}/guardians`, body),

  unplaced: <T>(query?: Query) => api.get<T>('/students/unplaced', { query }),
  unplacedInGrade: <T>(gradeLevelId: string, query?: Query) =>
    api.get<T>(path`/students/unplaced/${gradeLevelId}`, { query }),
  distribute: <T>(body: Form<'distributeIntoClasses'>) => api.post<T>('/students/classes/distribute', body),
  // The id is that of a class, as in placeInClass, although most methods here use the same name
  // for a pupil's.
  placeable: <T>(id: string, query?: Query) =>
    api.get<T>(path`/students/classes/${id}/candidates`, { query }),
  // Takes enrollment ids: placeInClass('c1', ['e1', 'e2']) posts both in one request to
  // "/students/classes/c1/students".
  placeInClass: <T>(id: string, enrollmentIds: string[]) =>
    api.post<T>(path`/students/classes/${id}/students`, { enrollmentIds }),
  moveClass: <T>(enrollmentId: string, sectionId: string) =>
    api.post<T>(path`/students/enrollments/${enrollmentId}/section`, { sectionId }),
  // The reason goes out twice, in the body and in the options, and both are read from body.reason
  // so that they cannot differ.
  withdraw: <T>(enrollmentId: string, body: Form<'withdrawStudent'>) =>
    api.post<T>(path`/students/enrollments/${enrollmentId}/withdraw`, body, { reason: body.reason }),

  // A POST because the question itself needs a body; unlike promote, it asks for no reason.
  promotionPreview: <T>(body: Form<'promotionPreview'>) => api.post<T>('/students/promotion/preview', body),
  promotionPolicy: <T>(branchId?: string) =>
    api.get<T>('/students/promotion/policy', { query: { branchId } }),
  // The branch goes in the query and not in the policy, just as promotionPolicy reads it, so pass
  // both the same branchId to read back what was saved.
  setPromotionPolicy: <T>(policy: Form<'promotionPolicy'>, reason: string, branchId?: string) =>
    api.put<T>('/students/promotion/policy', policy, { query: { branchId }, reason }),
  promote: <T>(body: Form<'promoteCohort'>, reason: string) =>
    api.post<T>('/students/promote', body, { reason }),
};
