import { api, type Form } from '../adapter';

/** The newsletter's public side: the sign-up box of the service's website, and the links in its mails. */
export const newsletter = {
  subscribe: <T>(body: Form<'newsletterSubscribe'>) =>
    api.post<T>('/newsletter/subscribe', body, { skipRefresh: true }),
  confirm: <T>(body: Form<'newsletterToken'>) =>
    api.post<T>('/newsletter/confirm', body, { skipRefresh: true }),
  unsubscribe: <T>(body: Form<'newsletterToken'>) =>
    api.post<T>('/newsletter/unsubscribe', body, { skipRefresh: true }),
};
