/*
 * Asks whether a slug is free and posts the school's registration form, both with the adapter's
 * `skipRefresh` set.
 */
import { api, type Form } from '../adapter';

/** A new school registers itself. */
export const registration = {
  slugAvailable: (slug: string) =>
    api.get<{ available: boolean }>('/registration/slug-available', { query: { slug }, skipRefresh: true }),
  register: <T>(body: Form<'registerSchool'>) => api.post<T>('/registration', body, { skipRefresh: true }),
};
