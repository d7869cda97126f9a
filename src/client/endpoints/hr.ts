import { api, path, type Body, type Query, type ReasonedBody } from '../adapter';

/** Staff records, mailboxes, leave, staff attendance and payroll. */
export const hr = {
  dashboard: <T>() => api.get<T>('/hr'),
  staff: <T>(query?: Query) => api.get<T>('/hr/staff', { query }),
  me: <T>() => api.get<T>('/hr/staff/me'),
  member: <T>(id: string) => api.get<T>(path`/hr/staff/${id}`),
  create: <T>(body: Body) => api.post<T>('/hr/staff', body),
  update: <T>(id: string, body: Body) => api.patch<T>(path`/hr/staff/${id}`, body),
  endEmployment: <T>(id: string, body: ReasonedBody) =>
    api.post<T>(path`/hr/staff/${id}/end`, body, { reason: body.reason }),

  mailbox: <T>(id: string) => api.get<T>(path`/hr/staff/${id}/mailbox`),
  createMailbox: <T>(id: string, localPart: string) =>
    api.post<T>(path`/hr/staff/${id}/mailbox`, { localPart }),
  suspendMailbox: <T>(id: string, reason: string) =>
    api.post<T>(path`/hr/staff/${id}/mailbox/suspend`, { reason }),
  resumeMailbox: <T>(id: string) => api.post<T>(path`/hr/staff/${id}/mailbox/resume`),
  deleteMailbox: <T>(id: string, reason: string) => api.delete<T>(path`/hr/staff/${id}/mailbox`, { reason }),
  myMailbox: <T>() => api.get<T>('/me/mailbox'),
  setMailboxPassword: <T>(body: Body) => api.post<T>('/me/mailbox/password', body),

  leaveTypes: <T>() => api.get<T>('/hr/leave/types'),
  createLeaveType: <T>(body: Body) => api.post<T>('/hr/leave/types', body),
  openLeaveYear: <T>(yearId: string, previousYearId?: string) =>
    api.post<T>(path`/hr/leave/open-year/${yearId}`, {}, { query: { previousYearId } }),
  myLeave: <T>() => api.get<T>('/hr/leave/mine'),
  leaveRequests: <T>(query?: Query) => api.get<T>('/hr/leave', { query }),
  requestLeave: <T>(body: Body) => api.post<T>('/hr/leave', body),
  decideLeave: <T>(id: string, body: Body) => api.post<T>(path`/hr/leave/${id}/decide`, body),
  cancelLeave: <T>(id: string) => api.post<T>(path`/hr/leave/${id}/cancel`),

  attendance: <T>(onDate: string) => api.get<T>('/hr/attendance', { query: { onDate } }),
  markAttendance: <T>(body: Body) => api.post<T>('/hr/attendance', body),

  components: <T>() => api.get<T>('/hr/payroll/components'),
  createComponent: <T>(body: Body) => api.post<T>('/hr/payroll/components', body),
  updateComponent: <T>(id: string, body: Body) => api.patch<T>(path`/hr/payroll/components/${id}`, body),
  taxBands: <T>() => api.get<T>('/hr/payroll/tax-bands'),
  replaceTaxBands: <T>(bands: Body[], reason: string) =>
    api.post<T>('/hr/payroll/tax-bands', { bands }, { reason }),

  runs: <T>(query?: Query) => api.get<T>('/hr/payroll/runs', { query }),
  run: <T>(id: string) => api.get<T>(path`/hr/payroll/runs/${id}`),
  compute: <T>(body: Body) => api.post<T>('/hr/payroll/runs', body),
  approve: <T>(id: string, reason: string) =>
    api.post<T>(path`/hr/payroll/runs/${id}/approve`, { reason }, { reason }),
  markPaid: <T>(id: string, body: ReasonedBody) =>
    api.post<T>(path`/hr/payroll/runs/${id}/paid`, body, { reason: body.reason }),
  myPayslips: <T>() => api.get<T>('/hr/payroll/my-payslips'),
  payslip: <T>(id: string) => api.get<T>(path`/hr/payroll/payslips/${id}`),
};
