/*
 * Describes a campus and wraps the calls that list, add, change and close one.
 */
import { api, path, type Form } from '../adapter';

export interface Branch {
  id: string;
  name: string;
  code: string;
  branchType: 'MAIN_CAMPUS' | 'HEADQUARTERS' | 'SATELLITE_CAMPUS' | 'ANNEX';
  /** How it is run; not every answer says so. */
  operatingModel?: 'AUTONOMOUS' | 'SEMI_AUTONOMOUS' | 'CENTRALIZED' | null;
  isHeadquarters: boolean;
  isActive: boolean;
  city?: string | null;
  address?: string | null;
  phone?: string | null;
  email?: string | null;
  capacity?: number | null;
  studentCount: number;
  classCount: number;
}

/** The campuses of the school. */
export const branches = {
  // False becomes undefined, so `list()` passes no value for `includeClosed`, and `list(true)`
  // passes true.
  list: (includeClosed = false) =>
    api.get<{ items: Branch[] }>('/branches', { query: { includeClosed: includeClosed || undefined } }),
  create: <T>(body: Form<'createBranch'>) => api.post<T>('/branches', body),
  update: <T>(id: string, body: Form<'updateBranch'>) => api.patch<T>(path`/branches/${id}`, body),
  // The reason goes out twice, in the body and as a call option; keep both in step.
  close: <T>(id: string, reason: string) => api.post<T>(path`/branches/${id}/close`, { reason }, { reason }),
};
