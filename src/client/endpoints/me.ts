import { api } from '../adapter';

/** What waits for the signed-in member of staff. */
export const me = {
  worklist: <T>() => api.get<T>('/me/worklist'),
};
