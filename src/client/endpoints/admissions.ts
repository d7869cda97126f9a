/*
 * Calls the school's admissions operations: intakes first, then the applications made to them,
 * from review and interview to decision, enrolment or withdrawal. Each operation is one stateless
 * request, with ids placed through `path` and bodies typed by the schemas. The order of the steps
 * is not enforced here.
 */
import type { APPLICATION_DOCUMENT_TYPES, APPLICATION_STATUSES } from '@/schemas';
import { api, path, type Form, type Query } from '../adapter';

/**
 * Both unions are read from the schemas' lists, so a value added there is accepted here too. The
 * import is type-only and loads no schema at run time.
 */
export type ApplicationStatus = (typeof APPLICATION_STATUSES)[number];
export type ApplicationDocumentType = (typeof APPLICATION_DOCUMENT_TYPES)[number];

/** An application as the office's lists show it. */
export interface ApplicationListItem {
  id: string;
  studentName: string;
  /** None until the family has sent the form in. */
  applicationNumber: string | null;
  gradeLevel?: { name: string } | null;
  submittedAt: string | null;
  contactPhone: string;
  status: ApplicationStatus;
}

/** Intakes and their applications, as the office works on them. */
export const admissions = {
  cycles: <T>(query?: Query) => api.get<T>('/admissions/cycles', { query }),
  cycle: <T>(id: string) => api.get<T>(path`/admissions/cycles/${id}`),
  createCycle: <T>(body: Form<'createAdmissionCycle'>) => api.post<T>('/admissions/cycles', body),
  updateCycle: <T>(id: string, body: Form<'updateAdmissionCycle'>) =>
    api.patch<T>(path`/admissions/cycles/${id}`, body),
  // The reason goes out twice, in the body and as a request option, as in `withdraw`.
  setCycleStatus: <T>(id: string, status: Form<'admissionCycleStatusChange'>['status'], reason: string) =>
    api.post<T>(path`/admissions/cycles/${id}/status`, { status, reason }, { reason }),

  applications: <T>(query?: Query) => api.get<T>('/admissions/applications', { query }),
  summary: <T>(cycleId?: string) => api.get<T>('/admissions/summary', { query: { cycleId } }),
  application: <T>(id: string) => api.get<T>(path`/admissions/applications/${id}`),
  startReview: <T>(id: string) => api.post<T>(path`/admissions/applications/${id}/review`),
  verifyDocument: <T>(id: string, documentId: string, body: Form<'verifyDocument'>) =>
    api.post<T>(path`/admissions/applications/${id}/documents/${documentId}/verify`, body),
  requestInformation: <T>(id: string, body: Form<'requestInformation'>) =>
    api.post<T>(path`/admissions/applications/${id}/request-information`, body),
  scheduleInterview: <T>(id: string, body: Form<'scheduleInterview'>) =>
    api.post<T>(path`/admissions/applications/${id}/interview`, body),
  // Shares its address with `scheduleInterview`; only the method, PATCH instead of POST, tells
  // recording from scheduling.
  recordInterview: <T>(id: string, body: Form<'recordInterview'>) =>
    api.patch<T>(path`/admissions/applications/${id}/interview`, body),
  decide: <T>(id: string, body: Form<'decideApplication'>) =>
    api.post<T>(path`/admissions/applications/${id}/decide`, body, { reason: body.reason }),
  enrol: <T>(id: string, body: Form<'enrolApplication'>) =>
    api.post<T>(path`/admissions/applications/${id}/enrol`, body),
  // One body, and so one reason, covers the whole batch, while `decide` takes its own for each
  // application.
  decideMany: <T>(body: Form<'decideApplications'>) =>
    api.post<T>('/admissions/applications/decide', body, { reason: body.reason }),
  enrolMany: <T>(body: Form<'enrolApplications'>) => api.post<T>('/admissions/applications/enrol', body),
  // A DELETE that carries a body, so the reason has to go in through the options.
  withdraw: <T>(id: string, reason: string) =>
    api.delete<T>(path`/admissions/applications/${id}`, { body: { reason }, reason }),
};
