import { api, path, type Form, type Query } from '../adapter';

/** A member of staff as the list of people names them. */
export interface PersonSummary {
  id: string;
  firstName: string;
  lastName: string;
  email: string | null;
}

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
  remove: <T>(id: string, reason: string) => api.delete<T>(path`/people/${id}`, { body: { reason }, reason }),

  resettable: <T>(q: string) => api.get<T>('/password-resets/people', { query: { q } }),
  resetPassword: <T>(id: string) => api.post<T>(path`/password-resets/people/${id}`),
};

/** Everybody who can be named for something; a page of the school's list holds a hundred people. */
export async function activePeople(): Promise<PersonSummary[]> {
  const pages = await Promise.all(
    [1, 2].map(page => people.list<{ items: PersonSummary[] }>({ status: 'ACTIVE', page, pageSize: 100 })),
  );
  return pages.flatMap(({ items }) => items);
}
