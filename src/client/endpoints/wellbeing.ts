import { api, path, type Form, type Query } from '../adapter';

/** The clinic, discipline and behaviour, and the boarding houses. */
export const wellbeing = {
  healthDashboard: <T>() => api.get<T>('/wellbeing/health'),
  visits: <T>(query?: Query) => api.get<T>('/wellbeing/health/visits', { query }),
  recordVisit: <T>(body: Form<'clinicVisit'>) => api.post<T>('/wellbeing/health/visits', body),
  markNotified: <T>(id: string) => api.post<T>(path`/wellbeing/health/visits/${id}/notified`),
  healthRecord: <T>(studentId: string) => api.get<T>(path`/wellbeing/health/students/${studentId}`),
  updateHealthRecord: <T>(studentId: string, body: Form<'healthRecord'>) =>
    api.patch<T>(path`/wellbeing/health/students/${studentId}`, body),
  addImmunisation: <T>(studentId: string, body: Form<'immunisation'>) =>
    api.post<T>(path`/wellbeing/health/students/${studentId}/immunisations`, body),

  incidents: <T>(query?: Query) => api.get<T>('/wellbeing/discipline', { query }),
  incident: <T>(id: string) => api.get<T>(path`/wellbeing/discipline/${id}`),
  report: <T>(body: Form<'createIncident'>) => api.post<T>('/wellbeing/discipline', body),
  updateIncident: <T>(id: string, body: Form<'updateIncident'>) =>
    api.patch<T>(path`/wellbeing/discipline/${id}`, body),
  decideIncident: <T>(id: string, body: Form<'decideIncident'>, reason: string) =>
    api.post<T>(path`/wellbeing/discipline/${id}/decide`, body, { reason }),
  addAction: <T>(id: string, body: Form<'disciplineAction'>, reason: string) =>
    api.post<T>(path`/wellbeing/discipline/${id}/actions`, body, { reason }),
  acknowledgeAction: <T>(id: string) => api.post<T>(path`/wellbeing/discipline/actions/${id}/acknowledge`),
  completeAction: <T>(id: string) => api.post<T>(path`/wellbeing/discipline/actions/${id}/complete`),

  behaviourNotes: <T>(query?: Query) => api.get<T>('/wellbeing/behaviour-notes', { query }),
  writeBehaviourNote: <T>(body: Form<'behaviourNote'>) => api.post<T>('/wellbeing/behaviour-notes', body),
  writeBehaviourNotes: <T>(body: Form<'behaviourNoteMany'>) =>
    api.post<T>('/wellbeing/behaviour-notes/batch', body),
  retractBehaviourNote: <T>(id: string, reason: string) =>
    api.post<T>(path`/wellbeing/behaviour-notes/${id}/retract`, { reason }),
  standing: <T>(studentId: string) => api.get<T>(path`/wellbeing/students/${studentId}/standing`),

  hostels: <T>() => api.get<T>('/wellbeing/hostels'),
  hostel: <T>(id: string) => api.get<T>(path`/wellbeing/hostels/${id}`),
  createHostel: <T>(body: Form<'createHostel'>) => api.post<T>('/wellbeing/hostels', body),
  updateHostel: <T>(id: string, body: Form<'updateHostel'>) =>
    api.patch<T>(path`/wellbeing/hostels/${id}`, body),
  addRoom: <T>(id: string, body: Form<'hostelRoom'>) =>
    api.post<T>(path`/wellbeing/hostels/${id}/rooms`, body),
  allocateMany: <T>(body: Form<'allocateBedMany'>) =>
    api.post<T>('/wellbeing/hostels/allocations/batch', body),
  allocate: <T>(body: Form<'allocateBed'>) => api.post<T>('/wellbeing/hostels/allocations', body),
  release: <T>(id: string) => api.post<T>(path`/wellbeing/hostels/allocations/${id}/release`),

  leaves: <T>(query?: Query) => api.get<T>('/wellbeing/hostels/leave/requests', { query }),
  requestLeave: <T>(hostelId: string, body: Form<'hostelLeave'>) =>
    api.post<T>(path`/wellbeing/hostels/${hostelId}/leave`, body),
  decideLeave: <T>(id: string, body: Form<'decideLeave'>) =>
    api.post<T>(path`/wellbeing/hostels/leave/${id}/decide`, body),
  signOut: <T>(id: string) => api.post<T>(path`/wellbeing/hostels/leave/${id}/out`),
  signIn: <T>(id: string) => api.post<T>(path`/wellbeing/hostels/leave/${id}/in`),
  hostelVisits: <T>(hostelId: string, openOnly = false) =>
    api.get<T>(path`/wellbeing/hostels/${hostelId}/visits`, { query: { openOnly: openOnly || undefined } }),
  recordHostelVisit: <T>(hostelId: string, body: Form<'hostelVisit'>) =>
    api.post<T>(path`/wellbeing/hostels/${hostelId}/visits`, body),
  signVisitorOut: <T>(id: string) => api.post<T>(path`/wellbeing/hostels/visits/${id}/out`),
  markLeaveOverdue: <T>() => api.post<T>('/wellbeing/hostels/leave/mark-overdue'),
  boardingFor: <T>(studentId: string) => api.get<T>(path`/wellbeing/hostels/my/${studentId}`),
};
