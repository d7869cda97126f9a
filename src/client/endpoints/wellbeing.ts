import { api, path, type Form, type Query } from '../adapter';

interface Pupil {
  id: string;
  firstName: string;
  lastName: string;
}

/** Something that went wrong, what the school concluded and what it did. */
export interface DisciplineIncident {
  id: string;
  reference: string;
  student: Pupil;
  occurredAt: string;
  location?: string | null;
  /** "LATENESS", "FIGHTING"… */
  category: string;
  /** "MINOR", "MODERATE", "SERIOUS" or "SEVERE". */
  severity: string;
  description: string;
  /** "REPORTED", "UNDER_REVIEW", "ACTION_TAKEN", "RESOLVED", "DISMISSED" or "APPEALED". */
  status: string;
  /** None until it is decided. */
  findings?: string | null;
  actions: DisciplineAction[];
  /** The family has been told of the decision. */
  guardianNotified?: boolean;
}

/** What follows from an incident for the child. */
export interface DisciplineAction {
  id: string;
  kind: string;
  details: string;
  startsOn?: string | null;
  /** None for a single day. */
  endsOn?: string | null;
  /** "COMPLETED" once it was carried out. */
  status: string;
  /** When the family confirmed that they have been told. */
  guardianAcknowledgedAt?: string | null;
}

/** A sentence about how a child is getting on. */
export interface BehaviourNote {
  id: string;
  studentName?: string | null;
  studentNumber?: string | null;
  /** "POSITIVE", "CONCERN" or "NEUTRAL". */
  tone: string;
  body: string;
  occurredOn: string;
  authorName?: string | null;
  /** "CLUB" where somebody wrote it about a member of their club. */
  context?: string | null;
  clubName?: string | null;
  isRetracted: boolean;
}

export interface ClinicVisit {
  id: string;
  student: Pupil;
  visitedAt: string;
  /** "ILLNESS", "INJURY"… */
  kind: string;
  complaint: string;
  assessment?: string | null;
  treatment?: string | null;
  temperatureC?: number | null;
  /** "RETURNED_TO_CLASS", "RESTED", "SENT_HOME", "REFERRED" or "ADMITTED". */
  outcome: string;
  guardianNotified: boolean;
  isConfidential: boolean;
}

export interface Immunisation {
  id: string;
  vaccine: string;
  dose?: string | null;
  givenOn: string;
  nextDueOn?: string | null;
}

/** What the clinic knows of a pupil. */
export interface HealthRecord {
  allergies?: string | null;
  chronicConditions?: string | null;
  regularMedication?: string | null;
  dietaryNeeds?: string | null;
  disabilities?: string | null;
  emergencyContactName?: string | null;
  emergencyContactPhone?: string | null;
  doctorName?: string | null;
  doctorPhone?: string | null;
  hospitalName?: string | null;
  bloodGroup?: string | null;
  heightCm?: number | string | null;
  weightKg?: number | string | null;
  consentToTreat?: boolean;
  immunisations: Immunisation[];
}

/** A boarding house. */
export interface Hostel {
  id: string;
  name: string;
  /** "BOYS", "GIRLS" or "MIXED". */
  kind: string;
  /** The beds of all its rooms. */
  capacity: number;
  occupied: number;
  bedsLeft: number;
  rooms: HostelRoom[];
}

export interface HostelRoom {
  id: string;
  number: string;
  floor?: string | null;
  kind: string;
  beds: number;
  occupied: number;
  bedsLeft: number;
}

/** An out pass: who approved that a boarder leaves, when they left and when they came back. */
export interface HostelLeave {
  id: string;
  student: Pupil;
  hostel: { id: string; name: string };
  kind: string;
  reason: string;
  leavesOn: string;
  returnsOn: string;
  collectedBy?: string | null;
  /** "REQUESTED", "APPROVED", "REFUSED", "DEPARTED", "OVERDUE", "RETURNED" or "CANCELLED". */
  status: string;
  departedAt?: string | null;
  returnedAt?: string | null;
}

/** A line of a house's visitors book. */
export interface HostelVisit {
  id: string;
  visitorName: string;
  relationship?: string | null;
  student?: Pupil | null;
  arrivedAt: string;
  /** None while they are inside. */
  leftAt?: string | null;
}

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
