/*
 * Calls the operations behind written term summaries, scanned mark sheets, their school settings
 * and the platform's own controls. A summary is generated or started by hand, then edited and
 * approved under its own id. A scan is started for an assessment, gets its pages, is read, has its
 * rows decided and is then submitted. Nothing is kept between calls, so the screen holds the ids
 * and follows the status. Apart from the page upload, everything goes through the shared client.
 */
import { api, path, sendFile, type Body, type FormFile } from '../adapter';

/** "QUEUED", "SUBMITTED" and "GENERATING": it is still being written. */
export type SummaryStatus =
  | 'QUEUED'
  | 'SUBMITTED'
  | 'GENERATING'
  | 'READY_FOR_REVIEW'
  | 'NEEDS_ATTENTION'
  | 'APPROVED'
  | 'OUTDATED'
  | 'FAILED'
  | 'MANUAL';

/** What the family reads. */
export interface ParentVersion {
  overview: string;
  academic_strengths: string[];
  areas_to_improve: string[];
  attendance_and_conduct: string;
  home_support_recommendations: string[];
  closing: string;
}

/** What the pupil reads, where the school writes to pupils of that age. */
export interface StudentVersion {
  what_you_did_well: string;
  what_to_work_on: string;
  goals_for_next_term: string[];
  message_for_you: string;
}

/** A pupil's term in words, which the class teacher checks and approves. */
export interface TermSummary {
  id: string;
  status: SummaryStatus;
  source: 'AI' | 'MANUAL';
  student: { name: string };
  regenerationsLeft: number;
  /** None before anything is written. */
  parentVersion: ParentVersion | null;
  /**
   * Can be null by itself, so a summary may have a family text and no pupil text.
   */
  studentVersion: StudentVersion | null;
  /**
   * The figures beside the text. Many come as number or string, so convert before calculating:
   * "80" + 5 gives "805", not 85.
   */
  factSheet: {
    student: { grade_level: string; term: string };
    overall: { average: number | string; position?: number | string | null; class_size: number };
    subjects: {
      id: string;
      name: string;
      score: number | string;
      grade: string;
      class_mean?: number | string | null;
    }[];
    attendance?: { percent: number | string } | null;
    class_teacher_remark?: string | null;
    options: { include_student_version: boolean };
  };
  issues: { message: string }[];
  warnings: { message: string }[];
}

/** Written term summaries, scanned mark sheets and their settings. */
export const ai = {
  menu: () => api.get<{ summaries: boolean; marksScan: boolean; settings: boolean }>('/ai/settings/status'),
  classes: <T>(termId?: string) => api.get<T>('/ai/summaries/classes', { query: { termId } }),
  // Both ids are required here, while `classes` can be asked without a term.
  classList: <T>(sectionId: string, termId: string) =>
    api.get<T>('/ai/summaries', { query: { sectionId, termId } }),
  generate: <T>(sectionId: string, termId: string) =>
    api.post<T>('/ai/summaries/generate', { sectionId, termId }),
  summary: (id: string) => api.get<TermSummary>(path`/ai/summaries/${id}`),
  // Sends both versions together, so pass the unchanged one along as well; null says that there is
  // no pupil version.
  edit: (id: string, parentVersion: ParentVersion, studentVersion: StudentVersion | null) =>
    api.put<TermSummary>(path`/ai/summaries/${id}`, { parentVersion, studentVersion }),
  // Takes the same texts as `edit` but needs a summary that exists already. Without one,
  // `startManual` begins from the enrolment and term.
  writeManually: (id: string, parentVersion: ParentVersion, studentVersion: StudentVersion | null) =>
    api.put<TermSummary>(path`/ai/summaries/${id}/manual`, { parentVersion, studentVersion }),
  startManual: <T>(enrollmentId: string, termId: string) =>
    api.post<T>('/ai/summaries/manual', { enrollmentId, termId }),
  regenerate: <T>(id: string, guidance?: string) =>
    api.post<T>(path`/ai/summaries/${id}/regenerate`, { guidance }),
  approve: <T>(id: string) => api.post<T>(path`/ai/summaries/${id}/approve`),
  approveMany: <T>(ids: string[]) => api.post<T>('/ai/summaries/approve-many', { ids }),
  // Goes by the student's id, where `startManual` takes the enrolment's; the two are not
  // interchangeable.
  family: <T>(studentId: string, termId: string) =>
    api.get<T>('/ai/family/summary', { query: { studentId, termId } }),

  scanAssessments: <T>() => api.get<T>('/ai/scans/assessments'),
  scans: <T>() => api.get<T>('/ai/scans'),
  sheet: <T>(assessmentId: string) => api.get<T>(path`/ai/scans/sheet/${assessmentId}`),
  // A template left out is sent as an explicit null, so the field is present either way.
  startScan: <T>(assessmentId: string, templateId?: string | null) =>
    api.post<T>('/ai/scans', { assessmentId, templateId: templateId ?? null }),
  // Goes through `sendFile`, so a lapsed session is not renewed and a failure throws a plain
  // `Error`: the server's message, or this text if it gives none. Every page is sent under the
  // same file name, whatever the file is called.
  addPage: <T>(id: string, file: FormFile) =>
    sendFile<T>(path`/ai/scans/${id}/pages`, file, 'The photo could not be added.', {}, 'mark-sheet.jpg'),
  removePage: <T>(id: string, pageId: string) => api.delete<T>(path`/ai/scans/${id}/pages/${pageId}`),
  read: <T>(id: string) => api.post<T>(path`/ai/scans/${id}/read`),
  scan: <T>(id: string) => api.get<T>(path`/ai/scans/${id}`),
  // `Body` is an open record, so a misspelt field compiles here, unlike with the `Form` types.
  decide: <T>(id: string, rowId: string, body: Body) =>
    api.patch<T>(path`/ai/scans/${id}/rows/${rowId}`, body),
  // The confirmation is fixed, so the call itself confirms; ask the user before making it.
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
  // Addressed by feature, while `promptStatus` takes the id of a single prompt, under `item/`.
  draftPrompt: <T>(feature: string, systemBlock: string, notes: string) =>
    api.post<T>(path`/platform/ai/prompts/${feature}`, { systemBlock, notes }),
  // Only the status is in the body; the reason travels as a request option alone.
  promptStatus: <T>(id: string, status: string, reason: string) =>
    api.post<T>(path`/platform/ai/prompts/item/${id}/status`, { status }, { reason }),
};
