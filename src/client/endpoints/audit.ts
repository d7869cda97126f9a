import { api, path, type Query } from '../adapter';

/** Something that somebody did, as the trail lists it. */
export interface AuditEvent {
  id: string;
  description: string;
  /** Whose account did it. */
  actorName: string;
  /** Set where somebody from the service's support acted as that account. */
  impersonatorEmail: string | null;
  createdAt: string;
  module: string;
  action: string;
  changedFields: string[];
  outcome: string;
  ipAddress?: string | null;
  browser?: string | null;
  deviceType?: string | null;
}

/** One event in full, with what each field held before. */
export interface AuditEventDetail extends Omit<AuditEvent, 'id' | 'changedFields'> {
  reference: string;
  /** As whoever did it gave it. */
  reason: string | null;
  actorEmail: string | null;
  actorRoles: string[];
  diff: { field: string; from: string | null; to: string | null }[];
  entityLabel: string | null;
  /** The kind of record. */
  entity: string | null;
  category: string;
  errorCode: string | null;
  os?: string | null;
  requestMethod: string;
  requestPath: string | null;
  traceId: string | null;
  retainUntil: string;
}

/** Something in the trail that one of the school's rules found worth a look. */
export interface SecurityAlert {
  id: string;
  severity: string;
  status: string;
  title: string;
  alertType: string;
  createdAt: string;
  ipAddress: string | null;
  details: string;
  /** What was found when it was closed. */
  resolution: string | null;
}

/** Who did what, and what looks odd about it. */
export const audit = {
  logs: <T>(query: Query = {}) => api.get<T>('/audit/logs', { query }),
  detail: (id: string) => api.get<AuditEventDetail>(path`/audit/logs/${id}`),
  actors: () => api.get<{ items: { id: string; name: string; events: number }[] }>('/audit/actors'),
  facets: () =>
    api.get<{ modules: { value: string; events: number }[]; actions: { value: string }[] }>('/audit/facets'),
  history: <T>(entity: string, id: string, limit = 20) =>
    api.get<T>(path`/audit/history/${entity}/${id}`, { query: { limit } }),
  activity: <T>(query: Query = {}) => api.get<T>('/audit/activity', { query }),
  alerts: (query: Query = {}) => api.get<{ items: SecurityAlert[] }>('/audit/alerts', { query }),
  triage: (id: string, body: { status: string; note?: string }) =>
    api.post(path`/audit/alerts/${id}/triage`, body),
};
