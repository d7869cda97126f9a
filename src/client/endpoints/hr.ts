/*
 * Describes staff members and leave requests, and sends the requests for staff records, mailboxes,
 * leave, attendance and payroll. Each method is one call to the `api` adapter, with no state
 * shared between them. The answers are typed by the caller, so `StaffMember` and `LeaveRequest`
 * take effect only where a caller names them as `T`. Calls about one's own data take no id and
 * have addresses of their own.
 */
import { api, path, type Form, type Query } from '../adapter';

/** What the school has agreed with somebody who works for it. */
export interface StaffMember {
  id: string;
  /** Their account; none without a login. */
  userId: string | null;
  /**
   * May be null as a whole, so test it before reading the name, and fall back on `employeeNumber`,
   * which is always a string.
   */
  person: {
    fullName: string;
    avatarUrl?: string | null;
    email?: string | null;
    phone?: string | null;
  } | null;
  employeeNumber: string;
  jobTitle: string;
  department?: string | null;
  category: string;
  employmentType: string;
  status: string;
  /** In Birr, as decimal text, for those who may know it. */
  basicSalary?: string;
  hiredOn: string;
  contractEndsOn?: string | null;
}

/** Time off that somebody has asked for. */
export interface LeaveRequest {
  id: string;
  staffName?: string | null;
  staff: { employeeNumber: string; jobTitle?: string | null };
  type: { name: string; isPaid?: boolean };
  startsOn: string;
  endsOn: string;
  /** A number, possibly as decimal text. */
  days: number | string;
  reason: string;
  decisionNote?: string | null;
  status: string;
}

/** Staff records, mailboxes, leave, staff attendance and payroll. */
export const hr = {
  dashboard: <T>() => api.get<T>('/hr'),
  staff: <T>(query?: Query) => api.get<T>('/hr/staff', { query }),
  me: <T>() => api.get<T>('/hr/staff/me'),
  member: <T>(id: string) => api.get<T>(path`/hr/staff/${id}`),
  create: <T>(body: Form<'createStaff'>) => api.post<T>('/hr/staff', body),
  update: <T>(id: string, body: Form<'updateStaff'>) => api.patch<T>(path`/hr/staff/${id}`, body),
  // The reason inside the form is also copied into the request options, so callers give it once.
  endEmployment: <T>(id: string, body: Form<'endEmployment'>) =>
    api.post<T>(path`/hr/staff/${id}/end`, body, { reason: body.reason }),

  mailbox: <T>(id: string) => api.get<T>(path`/hr/staff/${id}/mailbox`),
  // Only the part of the address before the @ is passed; the domain is not chosen here.
  createMailbox: <T>(id: string, localPart: string) =>
    api.post<T>(path`/hr/staff/${id}/mailbox`, { localPart }),
  // The reason is a field of the body here, whereas `deleteMailbox` passes it as a request option.
  suspendMailbox: <T>(id: string, reason: string) =>
    api.post<T>(path`/hr/staff/${id}/mailbox/suspend`, { reason }),
  resumeMailbox: <T>(id: string) => api.post<T>(path`/hr/staff/${id}/mailbox/resume`),
  deleteMailbox: <T>(id: string, reason: string) => api.delete<T>(path`/hr/staff/${id}/mailbox`, { reason }),
  // This and `setMailboxPassword` go to /me instead of /hr, and take no staff id.
  myMailbox: <T>() => api.get<T>('/me/mailbox'),
  setMailboxPassword: <T>(body: Form<'setMailboxPassword'>) => api.post<T>('/me/mailbox/password', body),

  leaveTypes: <T>() => api.get<T>('/hr/leave/types'),
  createLeaveType: <T>(body: Form<'leaveType'>) => api.post<T>('/hr/leave/types', body),
  // The year to open is in the address and the earlier one, if there is one, in the query. The
  // empty object keeps the body's place, so that the query lands in the options.
  openLeaveYear: <T>(yearId: string, previousYearId?: string) =>
    api.post<T>(path`/hr/leave/open-year/${yearId}`, {}, { query: { previousYearId } }),
  myLeave: <T>() => api.get<T>('/hr/leave/mine'),
  leaveRequests: <T>(query?: Query) => api.get<T>('/hr/leave', { query }),
  requestLeave: <T>(body: Form<'requestLeave'>) => api.post<T>('/hr/leave', body),
  decideLeave: <T>(id: string, body: Form<'decideLeaveRequest'>) =>
    api.post<T>(path`/hr/leave/${id}/decide`, body),
  cancelLeave: <T>(id: string) => api.post<T>(path`/hr/leave/${id}/cancel`),

  // The date is required and goes into the query as the string it is given; nothing here checks
  // its format.
  attendance: <T>(onDate: string) => api.get<T>('/hr/attendance', { query: { onDate } }),
  markAttendance: <T>(body: Form<'staffAttendance'>) => api.post<T>('/hr/attendance', body),

  components: <T>() => api.get<T>('/hr/payroll/components'),
  createComponent: <T>(body: Form<'salaryComponent'>) => api.post<T>('/hr/payroll/components', body),
  updateComponent: <T>(id: string, body: Form<'updateSalaryComponent'>) =>
    api.patch<T>(path`/hr/payroll/components/${id}`, body),
  taxBands: <T>() => api.get<T>('/hr/payroll/tax-bands'),
  // The bands go in the body and the reason in the options alone, unlike `approve`, which sends
  // its reason in both.
  replaceTaxBands: <T>(body: Form<'taxBand'>, reason: string) =>
    api.post<T>('/hr/payroll/tax-bands', body, { reason }),

  runs: <T>(query?: Query) => api.get<T>('/hr/payroll/runs', { query }),
  run: <T>(id: string) => api.get<T>(path`/hr/payroll/runs/${id}`),
  // Posts to the same address that `runs` reads from; `approve` and `markPaid` then need the id of
  // a run.
  compute: <T>(body: Form<'runPayroll'>) => api.post<T>('/hr/payroll/runs', body),
  approve: <T>(id: string, reason: string) =>
    api.post<T>(path`/hr/payroll/runs/${id}/approve`, { reason }, { reason }),
  // The reason comes out of the form, so there is no separate argument for it as in `approve`.
  markPaid: <T>(id: string, body: Form<'markPayrollPaid'>) =>
    api.post<T>(path`/hr/payroll/runs/${id}/paid`, body, { reason: body.reason }),
  myPayslips: <T>() => api.get<T>('/hr/payroll/my-payslips'),
  payslip: <T>(id: string) => api.get<T>(path`/hr/payroll/payslips/${id}`),
};
