import { api, path, type Form, type Query } from '../adapter';

export interface AcademicTerm {
  id: string;
  /** Its place in the year, from 1. */
  sequence: number;
  name: string;
  startsOn: string;
  endsOn: string;
  /** Its marks are locked. */
  isLocked: boolean;
}

export interface AcademicYear {
  id: string;
  label: string;
  /** The Ethiopian year in which it opens. */
  ethiopianYear: number;
  status: 'UPCOMING' | 'ACTIVE' | 'COMPLETED' | 'ARCHIVED';
  startsOn: string;
  endsOn: string;
  terms?: AcademicTerm[];
}

/** One class of one year. */
export interface ClassSection {
  id: string;
  name: string;
  /** The letter or short name that tells it from the other classes of its grade. */
  section: string;
  capacity: number;
  enrolledCount: number;
  stream: string | null;
  roomName: string | null;
  branchId: string;
  academicYearId: string;
  isActive: boolean;
  classTeacherId: string | null;
  branch?: { name: string; code: string } | null;
  gradeLevel: { id: string; name: string; sequence: number; stage: string };
}

export interface GradeLevel {
  id: string;
  name: string;
  code: string;
  stage: string;
  /** Youngest first. */
  sequence: number;
  mediumOfInstruction: string;
  hasStreams: boolean;
  examAuthority: 'SCHOOL' | 'REGIONAL' | 'NATIONAL';
}

export interface Curriculum {
  name: string;
  isCurrent: boolean;
  gradeLevels: GradeLevel[];
}

/** A subject belongs to one grade. */
export interface Subject {
  id: string;
  name: string;
  code: string;
  nameAmharic?: string | null;
  category: 'CORE' | 'ELECTIVE' | 'EXTRACURRICULAR';
  /** The only stream that takes it; none for every stream. */
  stream?: string | null;
  periodsPerWeek: number;
  isExaminable: boolean;
  /** False once retired. */
  isActive?: boolean;
}

/** A pupil of a class, by the student's own id. */
export interface ClassRosterEntry {
  id: string;
  enrollmentId: string;
  firstName: string;
  middleName?: string | null;
  lastName: string;
  fullNameAmharic?: string | null;
  photoUrl?: string | null;
  studentNumber: string;
  gender: string;
  hasSpecialNeeds: boolean;
}

/** Curriculum, academic years with their terms, and classes. */
export const academic = {
  /** Without `gradeLevels` until the school has adopted a curriculum. */
  curriculum: () => api.get<Curriculum | { gradeLevels?: undefined } | null>('/academic/curriculum'),
  gradeLevel: (id: string) =>
    api.get<GradeLevel & { subjects: Subject[] }>(path`/academic/grade-levels/${id}`),
  years: () => api.get<{ items: AcademicYear[] }>('/academic/years'),
  /** Without an `id` when no year is active. */
  activeYear: () => api.get<AcademicYear | { id?: undefined; terms?: undefined }>('/academic/years/active'),
  year: <T>(id: string) => api.get<T>(path`/academic/years/${id}`),
  activateYear: <T>(id: string) => api.post<T>(path`/academic/years/${id}/activate`),
  lockTerm: <T>(id: string) => api.post<T>(path`/academic/terms/${id}/lock`),
  unlockTerm: <T>(id: string, reason: string) =>
    api.post<T>(path`/academic/terms/${id}/unlock`, { reason }, { reason }),
  classes: (query: Query) => api.get<{ items: ClassSection[] }>('/academic/classes', { query }),
  class: <T>(id: string) => api.get<T>(path`/academic/classes/${id}`),
  roster: (id: string) => api.get<{ students: ClassRosterEntry[] }>(path`/academic/classes/${id}/roster`),
  createYear: <T>(body: Form<'createAcademicYear'>) => api.post<T>('/academic/years', body),
  adoptCurriculum: <T>(framework: Form<'applyCurriculum'>['framework'], makeCurrent = true) =>
    api.post<T>('/academic/curriculum', { framework, makeCurrent }),
  addSubject: <T>(gradeLevelId: string, body: Form<'createSubject'>) =>
    api.post<T>(path`/academic/grade-levels/${gradeLevelId}/subjects`, body),
  retireSubject: <T>(id: string) => api.post<T>(path`/academic/subjects/${id}/retire`),
  createClass: <T>(body: Form<'createClassSection'>) => api.post<T>('/academic/classes', body),
  updateClass: <T>(id: string, body: Form<'updateClassSection'>) =>
    api.patch<T>(path`/academic/classes/${id}`, body),
  recountClass: <T>(id: string) => api.post<T>(path`/academic/classes/${id}/recount`),
};
