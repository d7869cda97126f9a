import { api, path } from '../adapter';

/** How the public websites are doing, for the service's operators. */
export const siteHealth = {
  summary: <T>(days: number, scope: string) =>
    api.get<T>('/platform/site-health', { query: { days, scope } }),
  resolve: (fingerprint: string) => api.post(path`/platform/site-health/errors/${fingerprint}/resolve`),
  reopen: (fingerprint: string) => api.delete(path`/platform/site-health/errors/${fingerprint}/resolve`),
};
