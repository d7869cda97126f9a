/*
 * Sends the requests for fee structures, invoices, charges, payments, refunds and finance reports,
 * each as one call to the `api` adapter. No state is kept between calls, so an id from one answer
 * has to be passed on by the caller, for instance from a list of invoices to `issueInvoice`.
 * Reasons do not travel in one uniform way: some go in the body, some in the request options and
 * some in both, so look at the method before changing one.
 */
import { api, path, type Form, type Query } from '../adapter';

/** Fees, invoices, charges, payments, refunds and the reports on them. */
export const finance = {
  structures: <T>(query?: Query) => api.get<T>('/finance/structures', { query }),
  structure: <T>(id: string) => api.get<T>(path`/finance/structures/${id}`),
  createStructure: <T>(body: Form<'createFeeStructure'>) => api.post<T>('/finance/structures', body),
  updateStructure: <T>(id: string, body: Form<'updateFeeStructure'>) =>
    api.patch<T>(path`/finance/structures/${id}`, body),
  // The body holds only the status; the reason goes in the options.
  setStructureStatus: <T>(id: string, status: Form<'feeStructureStatus'>['status'], reason: string) =>
    api.post<T>(path`/finance/structures/${id}/status`, { status }, { reason }),
  feeSetup: <T>(academicYearId?: string) => api.get<T>('/finance/fee-setup', { query: { academicYearId } }),
  saveFeeSetup: <T>(body: Form<'feeSetup'>) => api.post<T>('/finance/fee-setup', body),

  invoices: <T>(query?: Query) => api.get<T>('/finance/invoices', { query }),
  invoice: <T>(id: string) => api.get<T>(path`/finance/invoices/${id}`),
  generateInvoices: <T>(body: Form<'generateInvoices'>) => api.post<T>('/finance/invoices/generate', body),
  // Notifying is the default: leaving the argument out sends { notify: true }, so a silent issue
  // needs an explicit false.
  issueInvoice: <T>(id: string, notify = true) =>
    api.post<T>(path`/finance/invoices/${id}/issue`, { notify }),
  // The reason is sent twice, as a field of the body and as a request option; dropping either
  // changes the request.
  settleInvoice: <T>(id: string, action: Form<'settleInvoice'>['action'], reason: string) =>
    api.post<T>(path`/finance/invoices/${id}/settle`, { action, reason }, { reason }),
  refreshOverdue: <T>() => api.post<T>('/finance/invoices/refresh-overdue'),
  // The ids go together in one request, and one `notify` value holds for the whole list.
  issueInvoices: <T>(ids: string[], notify = true) => api.post<T>('/finance/invoices/issue', { ids, notify }),
  remind: <T>(body: Form<'reminder'>) => api.post<T>('/finance/invoices/remind', body),
  studentSummary: <T>(studentId: string, query?: Query) =>
    api.get<T>(path`/finance/students/${studentId}/summary`, { query }),

  charges: <T>(query?: Query) => api.get<T>('/finance/charges', { query }),
  charge: <T>(id: string) => api.get<T>(path`/finance/charges/${id}`),
  // Takes the audience in the body, so no saved charge is needed; `previewSavedCharge` asks by id
  // instead.
  previewCharge: <T>(body: Form<'feeChargeAudience'>) => api.post<T>('/finance/charges/preview', body),
  previewSavedCharge: <T>(id: string) => api.get<T>(path`/finance/charges/${id}/preview`),
  createCharge: <T>(body: Form<'createFeeCharge'>) => api.post<T>('/finance/charges', body),
  updateCharge: <T>(id: string, body: Form<'updateFeeCharge'>) =>
    api.patch<T>(path`/finance/charges/${id}`, body),
  sendCharge: <T>(id: string) => api.post<T>(path`/finance/charges/${id}/send`),
  // An empty note becomes undefined. The note is not trimmed here, so one of spaces alone is sent
  // as it stands.
  remindCharge: <T>(id: string, note?: string) =>
    api.post<T>(path`/finance/charges/${id}/remind`, { note: note || undefined }),
  // Here the reason travels in the body alone, with no request options.
  cancelCharge: <T>(id: string, reason: string) =>
    api.post<T>(path`/finance/charges/${id}/cancel`, { reason }),
  discardCharge: <T>(id: string) => api.post<T>(path`/finance/charges/${id}/discard`),

  studentPeriods: <T>(studentId: string) => api.get<T>(path`/finance/students/${studentId}/periods`),
  standing: <T>(query?: Query) => api.get<T>('/finance/standing', { query }),
  // The note is trimmed before the test for emptiness: '  ' becomes '' and then undefined, while '
  // Due Friday ' is sent as 'Due Friday'.
  remindFamilies: <T>(studentIds: string[], note?: string) =>
    api.post<T>('/finance/standing/remind', { studentIds, note: note?.trim() || undefined }),

  payments: <T>(query?: Query) => api.get<T>('/finance/payments', { query }),
  payment: <T>(id: string) => api.get<T>(path`/finance/payments/${id}`),
  recordPayment: <T>(body: Form<'recordPayment'>) => api.post<T>('/finance/payments', body),
  submitReceipt: <T>(body: Form<'submitReceipt'>) => api.post<T>('/finance/payments/receipts', body),
  verificationQueue: <T>() => api.get<T>('/finance/payments/queue/verification'),
  // `reason` and `note` are both strings, so the compiler does not notice if they are swapped. The
  // note goes in the body with the decision, the reason in the options.
  verifyPayment: <T>(
    id: string,
    decision: Form<'verifyPayment'>['decision'],
    reason: string,
    note?: string,
  ) => api.post<T>(path`/finance/payments/${id}/verify`, { decision, note }, { reason }),
  receipt: <T>(id: string) => api.get<T>(path`/finance/payments/${id}/receipt`),

  refunds: <T>(query?: Query) => api.get<T>('/finance/refunds', { query }),
  requestRefund: <T>(body: Form<'requestRefund'>) => api.post<T>('/finance/refunds', body),
  // `extra` adds further fields of the form and may be left out, since spreading undefined adds
  // nothing. It is spread last, so a `decision` inside it would replace the argument; keep it out
  // of there.
  decideRefund: <T>(
    id: string,
    decision: Form<'decideRefund'>['decision'],
    reason: string,
    extra?: Partial<Form<'decideRefund'>>,
  ) => api.post<T>(path`/finance/refunds/${id}/decide`, { decision, ...extra }, { reason }),

  dashboard: <T>(query?: Query) => api.get<T>('/finance/reports/dashboard', { query }),
  collectionReport: <T>(query?: Query) => api.get<T>('/finance/reports/collection', { query }),
  revenueReport: <T>(query?: Query) => api.get<T>('/finance/reports/revenue', { query }),
  outstandingReport: <T>(query?: Query) => api.get<T>('/finance/reports/outstanding', { query }),
  transactionReport: <T>(query?: Query) => api.get<T>('/finance/reports/transactions', { query }),
  refundReport: <T>(query?: Query) => api.get<T>('/finance/reports/refunds', { query }),
};
