import { api, path, sendFile, type Form, type FormFile } from '../adapter';

export interface PortalChild {
  id: string;
  firstName: string;
  fullName: string;
  photoUrl: string | null;
  /** The current class; none for a child who is in no class this year. */
  enrollment: {
    gradeLevel: { name: string };
    section?: { name: string } | null;
    academicYear: { label: string };
  } | null;
}

export interface FamilyChildren {
  /** A student's own account is listed as its only child. */
  role: 'GUARDIAN' | 'STUDENT';
  children: PortalChild[];
  /** What the whole family owes, in Birr. */
  balance?: { outstanding: string; overdueCount: number } | null;
}

/** What a pupil handed in last for a piece of work. */
export interface Submission {
  /** "GRADED" once the teacher has marked it. */
  status: string;
  score: number | string | null;
  feedback: string | null;
  submittedAt: string | null;
  isLate: boolean;
  body: string | null;
  linkUrl: string | null;
  fileIds: string[];
}

/** A piece of homework as the child it is set for has it. */
export interface ChildWork {
  id: string;
  title: string;
  /** "HOMEWORK", "PROJECT", "ESSAY", "PRACTICAL", "PRESENTATION" or "OTHER". */
  kind: string;
  subject: { id: string; name: string };
  dueAt: string;
  instructions?: string | null;
  maxScore: number | string;
  /** "CLOSED" once the teacher takes nothing more. */
  status: string;
  submissionKind: 'TEXT' | 'FILE' | 'TEXT_AND_FILE' | 'TEXT_OR_FILE' | 'LINK' | 'ON_PAPER';
  /** Endings of file names; any file, when empty. */
  allowedFileTypes: string[];
  maxFiles: number;
  maxWords: number | null;
  allowsLate: boolean;
  isGroupWork: boolean;
  /** None while the child is in no group. */
  group: { name: string; members: { name: string; isLeader: boolean }[] } | null;
  /** This account may hand it in; for a group only its leader may. */
  canSubmit: boolean;
  handedIn: boolean;
  isMissing: boolean;
  submission: Submission | null;
}

/** The family and student portal, one child at a time. */
export const portal = {
  children: () => api.get<FamilyChildren>('/portal/children'),
  menu: () => api.get<{ streamChoiceOpen: boolean }>('/portal/menu'),
  setPhoto: <T>(studentId: string, file: FormFile) =>
    sendFile<T>(path`/portal/children/${studentId}/photo`, file, 'The photograph could not be saved.'),
  removePhoto: <T>(studentId: string) => api.delete<T>(path`/portal/children/${studentId}/photo`),

  overview: <T>(studentId: string) => api.get<T>(path`/portal/children/${studentId}`),
  timetable: <T>(studentId: string) => api.get<T>(path`/portal/children/${studentId}/timetable`),
  results: <T>(studentId: string) => api.get<T>(path`/portal/children/${studentId}/results`),
  revealResults: <T>(studentId: string, subjectResultIds: string[]) =>
    api.post<T>(path`/portal/children/${studentId}/results/reveal`, { subjectResultIds }),
  dashboard: <T>(studentId?: string) => api.get<T>('/portal/dashboard', { query: { studentId } }),
  attendance: <T>(studentId: string, termId?: string) =>
    api.get<T>(path`/portal/children/${studentId}/attendance`, { query: { termId } }),

  clubs: <T>(studentId: string) => api.get<T>(path`/portal/children/${studentId}/clubs`),
  club: <T>(studentId: string, clubId: string) =>
    api.get<T>(path`/portal/children/${studentId}/clubs/${clubId}`),
  clubQuestions: <T>(clubId: string) => api.get<T>(path`/operations/clubs/${clubId}/questions`),
  applyToClub: <T>(clubId: string, studentId: string, answers: Form<'clubApplication'>['answers']) =>
    api.post<T>(path`/operations/clubs/${clubId}/apply/${studentId}`, { answers }),
  library: <T>(studentId: string) => api.get<T>(path`/portal/children/${studentId}/library`),
  behaviour: <T>(studentId: string) => api.get<T>(path`/portal/children/${studentId}/behaviour`),
  work: <T>(studentId: string, openOnly = false) =>
    api.get<T>(path`/portal/children/${studentId}/work`, { query: { openOnly: openOnly || undefined } }),

  reportCard: <T>(studentId: string, termId?: string) =>
    api.get<T>(path`/portal/children/${studentId}/report-card`, { query: { termId } }),
  printReportCard: <T>(studentId: string, termId?: string) =>
    api.get<T>(path`/portal/children/${studentId}/report-card/print`, { query: { termId } }),
  reportCardImage: <T>(studentId: string, termId: string) =>
    api.get<T>(path`/portal/children/${studentId}/report-card/image?termId=${termId}`),
  reportCardPdf: <T>(studentId: string, termId: string) =>
    api.get<T>(path`/portal/children/${studentId}/report-card/pdf?termId=${termId}`),
  yearCard: <T>(studentId: string, academicYearId: string) =>
    api.get<T>(path`/portal/children/${studentId}/year-card?academicYearId=${academicYearId}`),
  yearCardImage: <T>(studentId: string, academicYearId: string) =>
    api.get<T>(path`/portal/children/${studentId}/year-card/image?academicYearId=${academicYearId}`),
  yearCardPdf: <T>(studentId: string, academicYearId: string) =>
    api.get<T>(path`/portal/children/${studentId}/year-card/pdf?academicYearId=${academicYearId}`),

  applications: <T>() => api.get<T>('/portal/applications'),
};
