import { api, path, type Form } from '../adapter';

/** Departments, their subjects and notices. */
export const departments = {
  list: <T>() => api.get<T>('/departments'),
  heads: <T>() => api.get<T>('/departments/heads'),
  create: <T>(body: Form<'createDepartment'>) => api.post<T>('/departments', body),
  update: <T>(id: string, body: Form<'updateDepartment'>) => api.patch<T>(path`/departments/${id}`, body),
  setSubjects: <T>(id: string, subjectIds: string[]) =>
    api.put<T>(path`/departments/${id}/subjects`, { subjectIds }),
  remove: <T>(id: string) => api.delete<T>(path`/departments/${id}`),

  workspace: <T>() => api.get<T>('/departments/mine/workspace'),
  notices: <T>(id: string) => api.get<T>(path`/departments/${id}/notices`),
  postNotice: <T>(id: string, body: Form<'departmentNotice'>) =>
    api.post<T>(path`/departments/${id}/notices`, body),
  removeNotice: <T>(id: string, noticeId: string) =>
    api.delete<T>(path`/departments/${id}/notices/${noticeId}`),
  myNotices: <T>() => api.get<T>('/departments/mine/notices'),
};
