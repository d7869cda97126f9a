import { api } from '../adapter';

/** What the link to the exam site is for somebody. */
export interface ExamStatus {
  /** This server knows an exam site. */
  installed: boolean;
  /** The school uses it. */
  enabled: boolean;
  canManage: boolean;
  canOpen: boolean;
  isParent: boolean;
  /** Who they are on the exam site: "student", a role of its staff, or nobody. */
  examRole: string | null;
  lastRosterSync: string | null;
  /** Whether the menu leads there. */
  menu: boolean;
}

/** What is ahead of a pupil on the exam site, and what was released. */
export interface ExamSummary {
  /** The exam site gave no answer. */
  unavailable: boolean;
  upcoming: {
    id: string;
    title: string;
    windowOpenAt?: string | null;
    windowCloseAt?: string | null;
    durationMin?: number | null;
  }[];
  results: {
    resultId: string;
    examTitle: string;
    releasedAt: string;
    percent: number;
    grade?: string | null;
    passed: boolean | null;
  }[];
}

/** A set of results that the exam site sent back. */
export interface ExamDelivery {
  id: string;
  examTitle?: string | null;
  percent: number;
  /** Why it was kept and went into no gradebook. */
  note?: string | null;
  receivedAt: string;
  status: string;
}

/** What went to the exam site. */
export interface RosterSent {
  classes: number;
  people: number;
}

/** The link to the separate exam site. */
export const onlineExams = {
  status: () => api.get<ExamStatus>('/online-exams/status'),
  enable: () => api.post<RosterSent>('/online-exams/enable'),
  disable: () => api.post('/online-exams/disable'),
  sync: () => api.post<RosterSent>('/online-exams/sync'),
  deliveries: () => api.get<ExamDelivery[]>('/online-exams/deliveries'),
  /** An address that signs the person in there, once. */
  sso: (examId?: string, to?: string) =>
    api.post<{ url: string }>('/online-exams/sso', { examId: examId || undefined, to: to || undefined }),
  summary: (studentId?: string) => api.get<ExamSummary>('/online-exams/summary', { query: { studentId } }),
  consent: (studentId: string) => api.post('/online-exams/consent', { studentId }),
};
