import { api, type Body } from '../adapter';

/** The contact form of the service's own website. */
export const marketingContact = {
  send: <T>(body: Body) => api.post<T>('/marketing/contact', body, { skipRefresh: true }),
};
