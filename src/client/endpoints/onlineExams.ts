import { api } from '../adapter';

/** The link to the separate exam site. */
export const onlineExams = {
  status: <T>() => api.get<T>('/online-exams/status'),
  enable: <T>() => api.post<T>('/online-exams/enable'),
  disable: <T>() => api.post<T>('/online-exams/disable'),
  sync: <T>() => api.post<T>('/online-exams/sync'),
  deliveries: <T>() => api.get<T>('/online-exams/deliveries'),
  sso: (examId?: string, to?: string) =>
    api.post<{ url: string }>('/online-exams/sso', { examId: examId || undefined, to: to || undefined }),
  summary: <T>(studentId?: string) => api.get<T>('/online-exams/summary', { query: { studentId } }),
  consent: <T>(studentId: string) => api.post<T>('/online-exams/consent', { studentId }),
};
