/*
 * Describes what a department's workspace and notices look like, and sends the requests that read
 * and change departments. A workspace holds departments, and each of those holds its syllabuses
 * and teachers, so one `workspace` call brings the whole tree. Calls with a fixed answer type use
 * these interfaces; the generic ones leave the type to the caller.
 */
import { api, path, type Form } from '../adapter';

/** What somebody's departments teach, by whom, and who writes it. */
export interface DepartmentWorkspace {
  /** None while no year is open. */
  academicYear: { label: string } | null;
  departments: Department[];
}

export interface Department {
  id: string;
  name: string;
  syllabuses: DepartmentSyllabus[];
  teachers: DepartmentTeacher[];
}

/** One subject of one grade. */
export interface DepartmentSyllabus {
  curriculumId: string;
  subject: { name: string; gradeLevel: { id: string; name: string; sequence: number } };
  /**
   * Null while nobody is named as writer, so check it before reading the name.
   */
  writer: { id: string; name: string } | null;
  /** Those whom the timetable gives the subject in this grade. */
  candidates: { id: string; name: string }[];
  chapters: number;
  materials: number;
  updatedAt: string | null;
  isPublished: boolean;
}

export interface DepartmentTeacher {
  id: string;
  name: string;
  email: string;
  /**
   * One flat entry for each combination of grade, subject and section. It carries names only, so
   * there is no id here to match with a `curriculumId`.
   */
  teaches: { gradeLevelName: string; subjectName: string; sectionName: string }[];
}

export interface DepartmentNotice {
  id: string;
  title: string;
  body: string;
  author: { name: string };
  createdAt: string;
}

/** Departments, their subjects and notices. */
export const departments = {
  list: <T>() => api.get<T>('/departments'),
  heads: <T>() => api.get<T>('/departments/heads'),
  create: <T>(body: Form<'createDepartment'>) => api.post<T>('/departments', body),
  update: <T>(id: string, body: Form<'updateDepartment'>) => api.patch<T>(path`/departments/${id}`, body),
  // The ids are wrapped in an object and sent with PUT, which by its HTTP meaning states the whole
  // new value, not an addition.
  setSubjects: <T>(id: string, subjectIds: string[]) =>
    api.put<T>(path`/departments/${id}/subjects`, { subjectIds }),
  remove: <T>(id: string) => api.delete<T>(path`/departments/${id}`),

  workspace: () => api.get<DepartmentWorkspace>('/departments/mine/workspace'),
  notices: (id: string) => api.get<{ items: DepartmentNotice[] }>(path`/departments/${id}/notices`),
  // The answer is typed as a number, `told`, and not as the new notice; its id has to come from
  // `notices`.
  postNotice: (id: string, body: Form<'departmentNotice'>) =>
    api.post<{ told: number }>(path`/departments/${id}/notices`, body),
  removeNotice: (id: string, noticeId: string) => api.delete(path`/departments/${id}/notices/${noticeId}`),
  myNotices: <T>() => api.get<T>('/departments/mine/notices'),
};
