/*
 * Sends the operators' requests about schools, each under `/platform`, and keeps no state. Domain
 * calls name the school first and then the domain, both as strings, so their order needs care.
 * Steps that need explaining hand a reason to the adapter as an option beside the body.
 */
import { api, path, type Query } from '../adapter';

/** A school as the service's operators see it. */
export interface PlatformSchool {
  id: string;
  name: string;
  slug: string;
  status: string;
  schoolType: string;
  city: string | null;
  region: string | null;
  contactName: string | null;
  contactEmail: string | null;
  createdAt: string;
  onboardedAt: string | null;
  lastActivityAt: string | null;
  /** How many campuses and people it has. */
  _count: { branches: number; users: number };
}

/** The operators' view of all schools and their domains. */
export const platform = {
  overview: <T>() => api.get<T>('/platform/overview'),
  schools: <T>(query: Query) => api.get<T>('/platform/schools', { query }),
  school: (schoolId: string) => api.get<PlatformSchool>(path`/platform/schools/${schoolId}`),

  domains: <T>(schoolId: string) => api.get<T>(path`/platform/schools/${schoolId}/domains`),
  addDomain: <T>(schoolId: string, hostname: string) =>
    api.post<T>(path`/platform/schools/${schoolId}/domains`, { hostname }),
  checkDomain: <T>(schoolId: string, id: string) =>
    api.post<T>(path`/platform/schools/${schoolId}/domains/${id}/check`),
  // The empty object fills the place of the body, so that the reason lands in the third argument,
  // the options. Without it the reason would be sent as the body.
  forceActivateDomain: <T>(schoolId: string, id: string, reason: string) =>
    api.post<T>(path`/platform/schools/${schoolId}/domains/${id}/force-activate`, {}, { reason }),
  setPrimaryDomain: <T>(schoolId: string, id: string, reason: string) =>
    api.post<T>(path`/platform/schools/${schoolId}/domains/${id}/primary`, {}, { reason }),
  // `api.delete` takes its options second, so no empty body is needed here.
  removeDomain: <T>(schoolId: string, id: string, reason: string) =>
    api.delete<T>(path`/platform/schools/${schoolId}/domains/${id}`, { reason }),

  // The reason goes into both body and options, and is undefined in both when left out.
  approve: <T>(schoolId: string, reason?: string) =>
    api.post<T>(path`/platform/schools/${schoolId}/approve`, { reason }, { reason }),
  suspend: <T>(schoolId: string, reason?: string) =>
    api.post<T>(path`/platform/schools/${schoolId}/suspend`, { reason }, { reason }),
  reject: <T>(schoolId: string, reason?: string) =>
    api.post<T>(path`/platform/schools/${schoolId}/reject`, { reason }, { reason }),
  reactivate: <T>(schoolId: string, reason?: string) =>
    api.post<T>(path`/platform/schools/${schoolId}/reactivate`, { reason }, { reason }),
};
