import { api, path, type Form, type Query } from '../adapter';

/** A device that knows people by their fingerprint, face or card. */
export interface BiometricDevice {
  id: string;
  name: string;
  location: string | null;
  /** At a gate a scan marks somebody present, at the registrar's desk it marks nobody. */
  purpose: 'GATE' | 'ENROLMENT';
  protocol: 'ZK_ADMS' | 'KEY_PUSH';
  kind: 'FINGERPRINT' | 'FACE' | 'CARD';
  serial: string | null;
  /** The end of its key, for recognising it. */
  keyHint: string | null;
  /** False once it is out of service. */
  isActive: boolean;
  approvedAt: string | null;
  awaitingApproval: boolean;
  /** Nothing was heard from it for a day. */
  isSilent: boolean;
  lastSeenAt: string | null;
  lastIp: string | null;
  firmware: string | null;
  /** Updates that it still has to collect. */
  pendingCommands: number;
}

/** Registers, corrections, closures and the readers at the gate. */
export const attendance = {
  biometricDevices: () => api.get<{ items: BiometricDevice[] }>('/attendance/biometric/devices'),
  /** A key comes with this answer alone. */
  registerBiometricDevice: (body: Form<'biometricDevice'>) =>
    api.post<BiometricDevice & { key?: string }>('/attendance/biometric/devices', body),
  approveBiometricDevice: <T>(id: string) => api.post<T>(path`/attendance/biometric/devices/${id}/approve`),
  biometricDeskPeople: <T>(q: string) => api.get<T>('/attendance/biometric/desk/people', { query: { q } }),
  biometricDeskEnrol: <T>(body: Form<'biometricDeskEnrolment'>) =>
    api.post<T>('/attendance/biometric/desk/enrolments', body),
  biometricDeskStatus: <T>(id: string) => api.get<T>(path`/attendance/biometric/desk/enrolments/${id}`),
  biometricDeskWithdraw: <T>(id: string) =>
    api.post<T>(path`/attendance/biometric/desk/enrolments/${id}/withdraw`),
  retireBiometricDevice: <T>(id: string) => api.post<T>(path`/attendance/biometric/devices/${id}/retire`),
  biometricScans: <T>(query?: Query) => api.get<T>('/attendance/biometric/scans', { query }),
  biometricEnrolments: <T>(studentId: string) =>
    api.get<T>(path`/attendance/biometric/students/${studentId}`),
  enrolBiometric: <T>(studentId: string, body: Form<'biometricEnrolment'>) =>
    api.post<T>(path`/attendance/biometric/students/${studentId}`, body),
  revokeBiometric: <T>(studentId: string, id: string) =>
    api.post<T>(path`/attendance/biometric/students/${studentId}/enrolments/${id}/revoke`),

  closures: <T>(query?: Query) => api.get<T>('/attendance/closures', { query }),
  declareClosure: <T>(body: Form<'schoolClosure'>) => api.post<T>('/attendance/closures', body),
  withdrawClosure: <T>(id: string) => api.delete<T>(path`/attendance/closures/${id}`),

  open: <T>(body: Form<'openRegister'>) => api.post<T>('/attendance/registers', body),
  register: <T>(id: string) => api.get<T>(path`/attendance/registers/${id}`),
  registers: <T>(query: Query) => api.get<T>('/attendance/registers', { query }),
  save: <T>(id: string, body: Form<'saveRegister'>) => api.post<T>(path`/attendance/registers/${id}`, body),

  day: <T>(query: Query) => api.get<T>('/attendance/day', { query }),
  standings: <T>(query: Query) => api.get<T>('/attendance/standings', { query }),
  forStudent: <T>(studentId: string, query?: Query) =>
    api.get<T>(path`/attendance/students/${studentId}`, { query }),
  chronic: <T>(query: Query) => api.get<T>('/attendance/chronic', { query }),

  corrections: <T>(query?: Query) => api.get<T>('/attendance/corrections', { query }),
  requestCorrection: <T>(body: Form<'requestCorrection'>) => api.post<T>('/attendance/corrections', body),
  reviewCorrection: <T>(id: string, body: Form<'reviewCorrection'>, reason: string) =>
    api.post<T>(path`/attendance/corrections/${id}/review`, body, { reason }),
  recordIntervention: <T>(body: Form<'recordIntervention'>) => api.post<T>('/attendance/interventions', body),
};
