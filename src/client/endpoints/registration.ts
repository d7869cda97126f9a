import { api, type Body } from '../adapter';

/** A new school registers itself. */
export const registration = {
  slugAvailable: (slug: string) =>
    api.get<{ available: boolean }>('/registration/slug-available', { query: { slug }, skipRefresh: true }),
  register: <T>(body: Body) => api.post<T>('/registration', body, { skipRefresh: true }),
};
