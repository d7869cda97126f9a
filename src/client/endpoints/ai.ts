import { api, path, sendFile, type Body, type FormFile } from '../adapter';

/** Written term summaries, scanned mark sheets and their settings. */
export const ai = {
  menu: () => api.get<{ summaries: boolean; marksScan: boolean; settings: boolean }>('/ai/settings/status'),
  classes: <T>(termId?: string) => api.get<T>('/ai/summaries/classes', { query: { termId } }),
  classList: <T>(sectionId: string, termId: string) =>
    api.get<T>('/ai/summaries', { query: { sectionId, termId } }),
  generate: <T>(sectionId: string, termId: string) =>
    api.post<T>('/ai/summaries/generate', { sectionId, termId }),
  summary: <T>(id: string) => api.get<T>(path`/ai/summaries/${id}`),
  edit: <T>(id: string, parentVersion: string, studentVersion: string) =>
    api.put<T>(path`/ai/summaries/${id}`, { parentVersion, studentVersion }),
  writeManually: <T>(id: string, parentVersion: string, studentVersion: string) =>
    api.put<T>(path`/ai/summaries/${id}/manual`, { parentVersion, studentVersion }),
  startManual: <T>(enrollmentId: string, termId: string) =>
    api.post<T>('/ai/summaries/manual', { enrollmentId, termId }),
  regenerate: <T>(id: string, guidance?: string) =>
    api.post<T>(path`/ai/summaries/${id}/regenerate`, { guidance }),
  approve: <T>(id: string) => api.post<T>(path`/ai/summaries/${id}/approve`),
  approveMany: <T>(ids: string[]) => api.post<T>('/ai/summaries/approve-many', { ids }),
  family: <T>(studentId: string, termId: string) =>
    api.get<T>('/ai/family/summary', { query: { studentId, termId } }),

  scanAssessments: <T>() => api.get<T>('/ai/scans/assessments'),
  scans: <T>() => api.get<T>('/ai/scans'),
  sheet: <T>(assessmentId: string) => api.get<T>(path`/ai/scans/sheet/${assessmentId}`),
  startScan: <T>(assessmentId: string, templateId?: string | null) =>
    api.post<T>('/ai/scans', { assessmentId, templateId: templateId ?? null }),
  addPage: <T>(id: string, file: FormFile) =>
    sendFile<T>(path`/ai/scans/${id}/pages`, file, 'The photo could not be added.', {}, 'mark-sheet.jpg'),
  removePage: <T>(id: string, pageId: string) => api.delete<T>(path`/ai/scans/${id}/pages/${pageId}`),
  read: <T>(id: string) => api.post<T>(path`/ai/scans/${id}/read`),
  scan: <T>(id: string) => api.get<T>(path`/ai/scans/${id}`),
  decide: <T>(id: string, rowId: string, body: Body) =>
    api.patch<T>(path`/ai/scans/${id}/rows/${rowId}`, body),
  submitScan: <T>(id: string) => api.post<T>(path`/ai/scans/${id}/submit`, { confirmed: true }),
  cancelScan: <T>(id: string) => api.post<T>(path`/ai/scans/${id}/cancel`),

  settings: <T>() => api.get<T>('/ai/settings'),
  saveSettings: <T>(body: Body) => api.patch<T>('/ai/settings', body),
  confirmNotice: <T>() => api.post<T>('/ai/settings/parent-notice'),

  platform: <T>() => api.get<T>('/platform/ai'),
  savePlatform: <T>(body: Body) => api.patch<T>('/platform/ai', body),
  saveFeature: <T>(feature: string, body: Body) => api.patch<T>(path`/platform/ai/features/${feature}`, body),
  platformSchools: <T>() => api.get<T>('/platform/ai/schools'),
  saveSchoolLimits: <T>(schoolId: string, body: Body) =>
    api.patch<T>(path`/platform/ai/schools/${schoolId}`, body),
  platformUsage: <T>() => api.get<T>('/platform/ai/usage'),
  failedJobs: <T>() => api.get<T>('/platform/ai/jobs/failed'),
  prompts: <T>(feature: string) => api.get<T>(path`/platform/ai/prompts/${feature}`),
  draftPrompt: <T>(feature: string, systemBlock: string, notes: string) =>
    api.post<T>(path`/platform/ai/prompts/${feature}`, { systemBlock, notes }),
  promptStatus: <T>(id: string, status: string, reason: string) =>
    api.post<T>(path`/platform/ai/prompts/item/${id}/status`, { status }, { reason }),
};
