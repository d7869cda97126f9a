import { api, type Form } from '../adapter';

/** The contact form of the service's own website. */
export const marketingContact = {
  send: <T>(body: Form<'marketingContact'>) => api.post<T>('/marketing/contact', body, { skipRefresh: true }),
};
