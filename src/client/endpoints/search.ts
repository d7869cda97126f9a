import { api } from '../adapter';

/** The search over everything the account may see. */
export const search = {
  everything: <T>(q: string, limit = 5) => api.get<T>('/me/search', { query: { q, limit } }),
};
