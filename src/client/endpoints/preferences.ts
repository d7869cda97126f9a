import { api, type Body } from '../adapter';

/** Which alerts reach the account, and how. */
export const preferences = {
  list: <T>() => api.get<T>('/notifications/preferences'),
  set: <T>(body: Body) => api.post<T>('/notifications/preferences', body),
};
