/*
 * Covers the making and reading of timetables, along with the bell schedules, teacher constraints,
 * teaching loads and rooms kept beside them. A timetable's id ties the main calls together:
 * generating, checking, publishing, the week views and the slot changes all put it in the address.
 * Bell schedules, constraints, loads and rooms have addresses of their own and need no timetable
 * id. Each method is one request and remembers nothing, so callers must carry the id from one step
 * to the next.
 */
import { api, path, type Form, type Query } from '../adapter';

/** One teacher teaches one subject to one class. */
export interface TeachingLoad {
  /**
   * The id that removeTeaching takes; it stands for the pairing, not for the teacher or the
   * subject.
   */
  id: string;
  subjectId: string;
  subjectName?: string | null;
  subjectCode?: string | null;
  teacherId: string;
  /** None once the account was removed. */
  teacherName?: string | null;
  sectionName?: string | null;
  periodsPerWeek: number;
}

/** Timetable versions with their lessons, the school day, teaching loads and rooms. */
export const timetable = {
  list: <T>(query: Query) => api.get<T>('/timetable', { query }),
  // Needs both branch and year, and is the way to a timetable whose id the caller does not have.
  current: <T>(branchId: string, academicYearId: string) =>
    api.get<T>('/timetable/current', { query: { branchId, academicYearId } }),
  create: <T>(body: Form<'createTimetable'>) => api.post<T>('/timetable', body),
  generate: <T>(id: string, body: Form<'generateTimetable'>) =>
    api.post<T>(path`/timetable/${id}/generate`, body),
  check: <T>(id: string) => api.get<T>(path`/timetable/${id}/check`),
  // The added type makes a reason compulsory whatever the form itself demands, because it is also
  // copied into the request options.
  publish: <T>(id: string, body: Form<'publishTimetable'> & { reason: string }) =>
    api.post<T>(path`/timetable/${id}/publish`, body, { reason: body.reason }),
  // The timetable comes first and the class second: classWeek('t1', 's1') reads
  // "/timetable/t1/class/s1". Both are strings, so swapping them still compiles.
  classWeek: <T>(id: string, sectionId: string) => api.get<T>(path`/timetable/${id}/class/${sectionId}`),
  teacherWeek: <T>(id: string, teacherId: string) => api.get<T>(path`/timetable/${id}/teacher/${teacherId}`),
  myWeek: <T>(id: string) => api.get<T>(path`/timetable/${id}/mine`),

  placeSlot: <T>(timetableId: string, body: Form<'upsertSlot'>) =>
    api.post<T>(path`/timetable/${timetableId}/slots`, body),
  // Takes the same form as placeSlot, but the second id makes it change an existing slot instead
  // of adding one.
  moveSlot: <T>(timetableId: string, id: string, body: Form<'upsertSlot'>) =>
    api.patch<T>(path`/timetable/${timetableId}/slots/${id}`, body),
  removeSlot: <T>(timetableId: string, id: string) =>
    api.delete<T>(path`/timetable/${timetableId}/slots/${id}`),

  createBellSchedule: <T>(body: Form<'createBellSchedule'>) => api.post<T>('/timetable/bell-schedules', body),
  removeBellSchedule: <T>(id: string) => api.delete<T>(path`/timetable/bell-schedules/${id}`),

  constraints: <T>(query: Query) => api.get<T>('/timetable/constraints', { query }),
  addConstraint: <T>(body: Form<'teacherConstraint'>) => api.post<T>('/timetable/constraints', body),
  removeConstraint: <T>(id: string) => api.delete<T>(path`/timetable/constraints/${id}`),

  bellSchedules: <T>(branchId: string) => api.get<T>('/timetable/bell-schedules', { query: { branchId } }),

  workload: <T>(query: Query) => api.get<T>('/timetable/teaching-loads/workload', { query }),
  // The one method here with a fixed answer type; the list sits under items and is not the answer
  // itself.
  teachingLoads: (query: Query) => api.get<{ items: TeachingLoad[] }>('/timetable/teaching-loads', { query }),
  assignTeaching: <T>(body: Form<'assignTeachingLoad'>) => api.post<T>('/timetable/teaching-loads', body),
  // Removing a load requires a reason, which removing a slot, bell schedule or constraint does
  // not.
  removeTeaching: <T>(id: string, reason: string) =>
    api.delete<T>(path`/timetable/teaching-loads/${id}`, { reason }),

  rooms: <T>(branchId?: string) => api.get<T>('/timetable/rooms', { query: { branchId } }),
  createRoom: <T>(body: Form<'createRoom'>) => api.post<T>('/timetable/rooms', body),
  updateRoom: <T>(id: string, body: Form<'updateRoom'>) => api.patch<T>(path`/timetable/rooms/${id}`, body),
};
