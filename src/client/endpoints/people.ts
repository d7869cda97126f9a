/*
 * Sends the requests that manage accounts under `/people`, and those that find and reset passwords
 * under `/password-resets/people`.
 */
import { api, path, type Form, type Query } from '../adapter';

/** The accounts of the school with their roles, and the password desk. */
export const people = {
  list: <T>(query: Query) => api.get<T>('/people', { query }),
  get: <T>(id: string) => api.get<T>(path`/people/${id}`),
  roles: <T>() => api.get<T>('/people/roles'),
  create: <T>(body: Form<'createPerson'>) => api.post<T>('/people', body),
  update: <T>(id: string, body: Form<'updatePerson'>) => api.patch<T>(path`/people/${id}`, body),
  setRoles: <T>(id: string, body: Form<'setPersonRoles'>) => api.put<T>(path`/people/${id}/roles`, body),
  setStatus: <T>(id: string, body: Form<'personStatus'>) => api.post<T>(path`/people/${id}/status`, body),
  reinvite: <T>(id: string) => api.post<T>(path`/people/${id}/invitation`),
  // The reason is passed twice, in the request body and as the adapter's own `reason` option; keep
  // both when changing the call.
  remove: <T>(id: string, reason: string) => api.delete<T>(path`/people/${id}`, { body: { reason }, reason }),

  resettable: <T>(q: string) => api.get<T>('/password-resets/people', { query: { q } }),
  resetPassword: <T>(id: string) => api.post<T>(path`/password-resets/people/${id}`),
};
