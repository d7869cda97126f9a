import { api, path, type Body, type Query } from '../adapter';

/** The clinic, discipline and behaviour, and the boarding houses. */
export const wellbeing = {
  healthDashboard: <T>() => api.get<T>('/wellbeing/health'),
  visits: <T>(query?: Query) => api.get<T>('/wellbeing/health/visits', { query }),
  recordVisit: <T>(body: Body) => api.post<T>('/wellbeing/health/visits', body),
  markNotified: <T>(id: string) => api.post<T>(path`/wellbeing/health/visits/${id}/notified`),
  healthRecord: <T>(studentId: string) => api.get<T>(path`/wellbeing/health/students/${studentId}`),
  updateHealthRecord: <T>(studentId: string, body: Body) =>
    api.patch<T>(path`/wellbeing/health/students/${studentId}`, body),
  addImmunisation: <T>(studentId: string, body: Body) =>
    api.post<T>(path`/wellbeing/health/students/${studentId}/immunisations`, body),

  incidents: <T>(query?: Query) => api.get<T>('/wellbeing/discipline', { query }),
  incident: <T>(id: string) => api.get<T>(path`/wellbeing/discipline/${id}`),
  report: <T>(body: Body) => api.post<T>('/wellbeing/discipline', body),
  updateIncident: <T>(id: string, body: Body) => api.patch<T>(path`/wellbeing/discipline/${id}`, body),
  decideIncident: <T>(id: string, body: Body, reason: string) =>
    api.post<T>(path`/wellbeing/discipline/${id}/decide`, body, { reason }),
  addAction: <T>(id: string, body: Body, reason: string) =>
    api.post<T>(path`/wellbeing/discipline/${id}/actions`, body, { reason }),
  acknowledgeAction: <T>(id: string) => api.post<T>(path`/wellbeing/discipline/actions/${id}/acknowledge`),
  completeAction: <T>(id: string) => api.post<T>(path`/wellbeing/discipline/actions/${id}/complete`),

  behaviourNotes: <T>(query?: Query) => api.get<T>('/wellbeing/behaviour-notes', { query }),
  writeBehaviourNote: <T>(body: Body) => api.post<T>('/wellbeing/behaviour-notes', body),
  writeBehaviourNotes: <T>(body: Body) => api.post<T>('/wellbeing/behaviour-notes/batch', body),
  retractBehaviourNote: <T>(id: string, reason: string) =>
    api.post<T>(path`/wellbeing/behaviour-notes/${id}/retract`, { reason }),
  standing: <T>(studentId: string) => api.get<T>(path`/wellbeing/students/${studentId}/standing`),

  hostels: <T>() => api.get<T>('/wellbeing/hostels'),
  hostel: <T>(id: string) => api.get<T>(path`/wellbeing/hostels/${id}`),
  createHostel: <T>(body: Body) => api.post<T>('/wellbeing/hostels', body),
  updateHostel: <T>(id: string, body: Body) => api.patch<T>(path`/wellbeing/hostels/${id}`, body),
  addRoom: <T>(id: string, body: Body) => api.post<T>(path`/wellbeing/hostels/${id}/rooms`, body),
  allocateMany: <T>(body: Body) => api.post<T>('/wellbeing/hostels/allocations/batch', body),
  allocate: <T>(body: Body) => api.post<T>('/wellbeing/hostels/allocations', body),
  release: <T>(id: string) => api.post<T>(path`/wellbeing/hostels/allocations/${id}/release`),

  leaves: <T>(query?: Query) => api.get<T>('/wellbeing/hostels/leave/requests', { query }),
  requestLeave: <T>(hostelId: string, body: Body) =>
    api.post<T>(path`/wellbeing/hostels/${hostelId}/leave`, body),
  decideLeave: <T>(id: string, body: Body) => api.post<T>(path`/wellbeing/hostels/leave/${id}/decide`, body),
  signOut: <T>(id: string) => api.post<T>(path`/wellbeing/hostels/leave/${id}/out`),
  signIn: <T>(id: string) => api.post<T>(path`/wellbeing/hostels/leave/${id}/in`),
  hostelVisits: <T>(hostelId: string, openOnly = false) =>
    api.get<T>(path`/wellbeing/hostels/${hostelId}/visits`, { query: { openOnly: openOnly || undefined } }),
  recordHostelVisit: <T>(hostelId: string, body: Body) =>
    api.post<T>(path`/wellbeing/hostels/${hostelId}/visits`, body),
  signVisitorOut: <T>(id: string) => api.post<T>(path`/wellbeing/hostels/visits/${id}/out`),
  markLeaveOverdue: <T>() => api.post<T>('/wellbeing/hostels/leave/mark-overdue'),
  boardingFor: <T>(studentId: string) => api.get<T>(path`/wellbeing/hostels/my/${studentId}`),
};
