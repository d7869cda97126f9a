import { api, path } from '../adapter';

/** Pupils at risk, and what was read off bank receipts. */
export const insight = {
  atRisk: <T>() => api.get<T>('/insight/at-risk'),
  refresh: <T>() => api.post<T>('/insight/at-risk/refresh'),
  handled: <T>(id: string, note?: string) =>
    api.post<T>(path`/insight/at-risk/${id}/handled`, { note: note || undefined }),
  receiptReading: <T>(paymentId: string) => api.get<T>(path`/insight/payments/${paymentId}/receipt-reading`),
};
