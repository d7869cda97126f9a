import { api, path, sendFile, type Form, type FormFile, type Query } from '../adapter';

/** The student register, placement into classes and promotion. */
export const students = {
  list: <T>(query: Query) => api.get<T>('/students', { query }),
  get: <T>(id: string) => api.get<T>(path`/students/${id}`),
  contacts: <T>(id: string) => api.get<T>(path`/students/${id}/contacts`),
  setPhoto: <T>(id: string, file: FormFile) =>
    sendFile<T>(path`/students/${id}/photo`, file, 'The photograph could not be saved.'),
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
  placeable: <T>(id: string, query?: Query) =>
    api.get<T>(path`/students/classes/${id}/candidates`, { query }),
  placeInClass: <T>(id: string, enrollmentIds: string[]) =>
    api.post<T>(path`/students/classes/${id}/students`, { enrollmentIds }),
  moveClass: <T>(enrollmentId: string, sectionId: string) =>
    api.post<T>(path`/students/enrollments/${enrollmentId}/section`, { sectionId }),
  withdraw: <T>(enrollmentId: string, body: Form<'withdrawStudent'>) =>
    api.post<T>(path`/students/enrollments/${enrollmentId}/withdraw`, body, { reason: body.reason }),

  promotionPreview: <T>(body: Form<'promotionPreview'>) => api.post<T>('/students/promotion/preview', body),
  promotionPolicy: <T>(branchId?: string) =>
    api.get<T>('/students/promotion/policy', { query: { branchId } }),
  setPromotionPolicy: <T>(policy: Form<'promotionPolicy'>, reason: string, branchId?: string) =>
    api.put<T>('/students/promotion/policy', policy, { query: { branchId }, reason }),
  promote: <T>(body: Form<'promoteCohort'>, reason: string) =>
    api.post<T>('/students/promote', body, { reason }),
};
