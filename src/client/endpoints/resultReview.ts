import { api } from '../adapter';

/** Results that go back to their teacher. */
export const resultReview = {
  returnResults: <T>(resultIds: string[], note: string) =>
    api.post<T>('/gradebook/results/return', { resultIds, note }),
  returned: <T>() => api.get<T>('/gradebook/results/returned'),
};
