import { api, apiUrl, path, uploadHeaders } from '../adapter';

/** What is needed to name a paper. */
export interface PaperName {
  subject?: string | null;
  stream?: string | null;
  /** The year of the exam in the Ethiopian calendar. */
  yearEc: number;
  /** Words such as "ROUND-2,BOOKLET-A". */
  edition?: string | null;
}

export interface PracticePaper extends PaperName {
  id: string;
  grade: number;
  questionCount: number;
  durationMinutes: number;
  /** The best score so far, in percent. */
  best: number | null;
  runningAttemptId: string | null;
  tries: number;
}

/** What an account may see of the papers, and whose they are. */
export interface PracticeAccess {
  role: string;
  grades: number[];
  /** The pupil's stream as the school names it. */
  stream: string | null;
  /** Whether this account may sit papers. */
  canSit: boolean;
  child: Child | null;
  children: Child[];
}

interface Child {
  id: string;
  name: string;
}

export interface PracticeLibrary {
  access: PracticeAccess;
  papers: PracticePaper[];
  /** What was handed in lately. */
  attempts: (PaperName & {
    id: string;
    grade: number;
    submittedAt: string;
    correct: number | null;
    total: number;
  })[];
}

export interface PracticeOverview {
  grades: {
    grade: number;
    papers: number;
    questions: number;
    subjects: {
      subject: string;
      stream: string | null;
      papers: number;
      from: number | null;
      to: number | null;
    }[];
  }[];
}

export interface PracticeQuestion {
  id: string;
  number: number;
  /** A text that neighbouring questions share. */
  passage: string | null;
  stem: string;
  /** How many pictures belong to it. */
  media: number;
  /** Each with a letter as its id. */
  options: { id: string; text: string }[];
}

interface Attempt<Question> {
  id: string;
  paper: PaperName & { id: string; grade: number };
  questions: Question[];
}

export interface RunningAttempt extends Attempt<PracticeQuestion> {
  finished: false;
  /** The chosen option of each answered question. */
  answers: Record<string, string>;
  /** The school's clock as it answered. */
  now: number;
  endsAt: string;
}

export interface MarkedQuestion extends PracticeQuestion {
  answer: string;
  yours: string | null;
  right: boolean;
}

export interface MarkedAttempt extends Attempt<MarkedQuestion> {
  finished: true;
  correct: number | null;
  total: number;
  /** Time ran out before it was handed in. */
  autoSubmitted: boolean;
  canSit?: boolean;
}

export type PracticeAttempt = RunningAttempt | MarkedAttempt;

/** Past papers of the national exams. A parent names the child whose papers they are. */
export const practice = {
  /** What there is, for people who are not signed in, too. */
  overview: () => api.get<PracticeOverview>('/practice/overview'),
  library: (studentId: string | null) => api.get<PracticeLibrary>('/practice', { query: { studentId } }),
  start: (paperId: string) => api.post<{ attemptId: string }>(path`/practice/papers/${paperId}/start`),
  attempt: (id: string, studentId: string | null) =>
    api.get<PracticeAttempt>(path`/practice/attempts/${id}`, { query: { studentId } }),
  /** Without an option the question counts as not answered. */
  answer: (attemptId: string, questionId: string, option: string | null) =>
    api.put(path`/practice/attempts/${attemptId}/answers`, { questionId, option }),
  submit: (attemptId: string) => api.post<MarkedAttempt>(path`/practice/attempts/${attemptId}/submit`),
  /** A picture of a question: its address and the headers that open it at this moment. */
  picture: (attemptId: string, questionId: string, index: number, studentId: string | null) => ({
    uri:
      apiUrl() +
      path`/practice/attempts/${attemptId}/questions/${questionId}/media/${index}` +
      (studentId ? path`?studentId=${studentId}` : ''),
    headers: uploadHeaders(),
  }),
};
