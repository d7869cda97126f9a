/*
 * Lists, reads, creates and changes guardians, and gives or withdraws their logins, with one `api`
 * request for each call.
 */
import { api, path, type Body, type Form } from '../adapter';

type GuardianFilter = {
  search?: string;
  hasLogin?: boolean;
  page?: number;
  pageSize?: number;
};

/** The guardians and their sign-ins. */
export const guardians = {
  list: <T>(filter?: GuardianFilter) => api.get<T>('/guardians', { query: filter }),
  get: <T>(id: string) => api.get<T>(path`/guardians/${id}`),
  create: <T>(body: Form<'guardianInput'>) => api.post<T>('/guardians', body),
  update: <T>(id: string, body: Body) => api.patch<T>(path`/guardians/${id}`, body),
  // The login has no id of its own here: POST and DELETE on the same guardian's address issue and
  // revoke it.
  issueLogin: <T>(id: string, body?: Body) => api.post<T>(path`/guardians/${id}/login`, body),
  revokeLogin: <T>(id: string, reason: string) => api.delete<T>(path`/guardians/${id}/login`, { reason }),
};
