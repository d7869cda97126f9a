/**
 * The app's own set of calls: signing in, the portal, the staff inbox, the register, mark entry and messages.
 * Objects of the same name in the other files of this folder are separate, and so are their operations.
 */
import { path, type Query } from '../adapter';
import { uploadTo, type PickedFile } from '../files';
import { api } from '../http';
import type { AcademicYear, ClassSection } from './academic';
import type { TeachingList } from './gradebook';
import type { ChildWork, FamilyChildren } from './portal';

/** The signed-in account with its school, as the server tells it. */
export interface SessionSnapshot {
  user: {
    id: string;
    roles: string[];
    /** Grants set for this account alone, by permission key. */
    permissionOverrides?: Record<string, 'NONE' | 'LIMITED' | 'FULL'>;
    displayName: string;
    email?: string | null;
    locale?: string | null;
    avatarUrl?: string | null;
    /** The campus that the account is tied to; none for all of them. */
    branchId?: string | null;
    profileSetupRequired?: boolean;
  };
  /** None for an operator of the service. */
  school?: { name: string; slug: string; timezone: string } | null;
  isPlatformUser: boolean;
}

/** A sign-in that went through. */
export interface NewSession {
  requiresAccountChoice?: false;
  accessToken: string;
  refreshToken: string;
  school?: { slug: string } | null;
}

export interface AccountChoice {
  accountId: string;
  name: string;
  /** The service's own operator account. */
  isPlatform: boolean;
  roles: string[];
}

/** The password fits several accounts; one is to be chosen with the token. */
export interface AccountQuestion {
  requiresAccountChoice: true;
  choiceToken: string;
  choices: AccountChoice[];
}

export type LoginResult = NewSession | AccountQuestion;

interface Credentials {
  identifier: string;
  password: string;
  mfaCode?: string;
}

interface ChosenAccount {
  choiceToken: string;
  accountId: string;
  mfaCode?: string;
}

/** The phone keeps people signed in, whatever the form says. */
const REMEMBERED = { rememberMe: true };

export const auth = {
  login: (credentials: Credentials) =>
    api.post<LoginResult>('/auth/login', { ...credentials, ...REMEMBERED }, { skipRefresh: true }),
  selectAccount: (choice: ChosenAccount) =>
    api.post<LoginResult>('/auth/login/select', { ...choice, ...REMEMBERED }, { skipRefresh: true }),
  me: () => api.get<SessionSnapshot>('/auth/me'),
  logout: () => api.post('/auth/logout'),
  forgotPassword: (identifier: string) =>
    api.post('/auth/forgot-password', { identifier }, { skipRefresh: true }),
};

/** One child at a time; a student's own account is its only child. */
export const portal = {
  children: () => api.get<FamilyChildren>('/portal/children'),
  menu: () => api.get<{ streamChoiceOpen: boolean }>('/portal/menu'),
  dashboard: <T>(studentId?: string | null) => api.get<T>('/portal/dashboard', { query: { studentId } }),
  attendance: <T>(studentId: string) => api.get<T>(path`/portal/children/${studentId}/attendance`),
  work: (studentId: string) => api.get<{ items: ChildWork[] }>(path`/portal/children/${studentId}/work`),
  results: <T>(studentId: string) => api.get<T>(path`/portal/children/${studentId}/results`),
  timetable: <T>(studentId: string) => api.get<T>(path`/portal/children/${studentId}/timetable`),
  revealResults: (studentId: string, subjectResultIds: string[]) =>
    api.post(path`/portal/children/${studentId}/results/reveal`, { subjectResultIds }),
  reportCard: <T>(studentId: string, termId?: string | null) =>
    api.get<T>(path`/portal/children/${studentId}/report-card`, { query: { termId } }),
  behaviour: <T>(studentId: string) => api.get<T>(path`/portal/children/${studentId}/behaviour`),

  clubs: <T>(studentId: string) => api.get<T>(path`/portal/children/${studentId}/clubs`),
  club: <T>(studentId: string, clubId: string) =>
    api.get<T>(path`/portal/children/${studentId}/clubs/${clubId}`),
  clubQuestions: <T>(clubId: string) => api.get<T>(path`/operations/clubs/${clubId}/questions`),
  /** Takes the club before the child. */
  applyToClub: (clubId: string, studentId: string, answers: { questionId: string; answer: string }[]) =>
    api.post(path`/operations/clubs/${clubId}/apply/${studentId}`, { answers }),

  library: <T>(studentId: string) => api.get<T>(path`/portal/children/${studentId}/library`),
};

export const library = {
  myRequests: <T>(studentId: string) => api.get<T>(path`/library/my/${studentId}/requests`),
  /** Answers with the requests that are left, like `myRequests`. */
  cancelRequest: <T>(studentId: string, requestId: string) =>
    api.post<T>(path`/library/my/${studentId}/requests/${requestId}/cancel`),
};

type QuizAnswer =
  { questionId: string; textAnswer: string } | { questionId: string; selectedOptionIds: string[] };

export const courses = {
  mine: <T>(studentId: string) => api.get<T>(path`/learning/my/${studentId}/courses`),
  one: <T>(studentId: string, courseId: string) =>
    api.get<T>(path`/learning/my/${studentId}/courses/${courseId}`),
  startQuiz: <T>(studentId: string, quizId: string) =>
    api.post<T>(path`/learning/my/${studentId}/quizzes/${quizId}/start`),
  submitAttempt: <T>(studentId: string, attemptId: string, answers: QuizAnswer[]) =>
    api.post<T>(path`/learning/my/${studentId}/attempts/${attemptId}/submit`, { answers }),
};

/** A family's claim that it paid. It names whole periods, and the amount is theirs. */
interface ReceiptClaim {
  studentId: string;
  instalmentIds: string[];
  /** YYYY-MM-DD */
  paidOn: string;
  reference: string;
  bankName: string;
  institutionId?: string;
  receiptFileId?: string;
  note?: string;
}

export const finance = {
  periods: <T>(studentId: string) => api.get<T>(path`/finance/students/${studentId}/periods`),
  /** The last ten. */
  payments: <T>(studentId: string) => api.get<T>('/finance/payments', { query: { studentId, limit: 10 } }),
  submitReceipt: (claim: ReceiptClaim) =>
    api.post<{ automation?: { status: string } | null }>('/finance/payments/receipts', {
      ...claim,
      method: 'BANK_TRANSFER',
    }),
};

export const academic = {
  /** Without an `id` when no year is active. */
  activeYear: () => api.get<AcademicYear | { id?: undefined; terms?: undefined }>('/academic/years/active'),
  classes: (academicYearId: string) =>
    api.get<{ items: ClassSection[] }>('/academic/classes', { query: { academicYearId } }),
};

interface RegisterMarks {
  marks: { studentId: string; status: string; arrivedAt?: string }[];
  /** Sends the register; otherwise it is kept for later. */
  submit: boolean;
}

export const attendance = {
  /** Opens the class's register of that day (YYYY-MM-DD), also one that was sent already. */
  open: <T>(sectionId: string, sessionDate: string) =>
    api.post<T>('/attendance/registers', { sectionId, sessionDate, mode: 'DAILY' }),
  /** Answers with the register as stored, like `open`. */
  save: <T>(registerId: string, marks: RegisterMarks) =>
    api.post<T>(path`/attendance/registers/${registerId}`, marks),
};

interface Score {
  studentId: string;
  /** None for no mark. */
  score: number | null;
  isAbsent: boolean;
}

export const gradebook = {
  teaching: () => api.get<TeachingList>('/gradebook/teaching'),
  grid: <T>(query: { sectionId: string; subjectId: string; termId: string }) =>
    api.get<T>('/gradebook', { query }),
  saveScores: <T>(assessmentId: string, scores: Score[]) =>
    api.post<T>(path`/assessment/${assessmentId}/scores`, { scores, finalise: true }),
};

/** A stored file, with the address that shows it. */
export interface StoredFile {
  url: string;
  mimeType: string;
  originalName: string;
}

/** What waits for a decision. Each kind of decision has words of its own. */
export const approvals = {
  leave: <T>() => api.get<T>('/hr/leave', { query: { status: 'REQUESTED' } }),
  decideLeave: (id: string, approve: boolean, note: string) =>
    api.post(path`/hr/leave/${id}/decide`, {
      status: approve ? 'APPROVED' : 'REFUSED',
      decisionNote: note || undefined,
    }),

  payments: <T>() => api.get<T>('/finance/payments/queue/verification'),
  verifyPayment: (paymentId: string, approve: boolean, note: string) =>
    api.post(
      path`/finance/payments/${paymentId}/verify`,
      { decision: approve ? 'APPROVE' : 'REJECT', note: note || undefined },
      { reason: note },
    ),

  attendance: <T>() => api.get<T>('/attendance/corrections', { query: { status: 'PENDING' } }),
  reviewAttendance: (id: string, approve: boolean, note: string) =>
    api.post(
      path`/attendance/corrections/${id}/review`,
      { decision: approve ? 'APPROVED' : 'REJECTED', note },
      { reason: note },
    ),

  requests: <T>() => api.get<T>('/requests/inbox'),
  decideRequest: (id: string, approve: boolean, note: string) =>
    api.post(path`/requests/${id}/decide`, { decision: approve ? 'APPROVED' : 'REJECTED', note }),

  file: (fileId: string) => api.get<StoredFile>(path`/files/${fileId}`),
};

export const files = {
  /** Keeps a file for the record that `entity` names. */
  upload: (file: PickedFile, { entity, purpose }: { entity: string; purpose?: string }) =>
    uploadTo<{ id: string; originalName: string }>('/files', file, { entity, purpose }),
  /** For an upload that was not used after all. */
  remove: (fileId: string) => api.delete(path`/files/${fileId}`),
};

/** The files are uploaded first; only their ids travel with the work. */
interface HandIn {
  body?: string;
  linkUrl?: string;
  fileIds: string[];
}

export const learning = {
  submit: <T>(studentId: string, assignmentId: string, work: HandIn) =>
    api.post<T>(path`/learning/my/${studentId}/assignments/${assignmentId}/submit`, work),
};

export const timetable = {
  list: <T>(query: Query) => api.get<T>('/timetable', { query }),
  myWeek: <T>(timetableId: string) => api.get<T>(path`/timetable/${timetableId}/mine`),
};

/** Something that waits for a member of staff. */
export interface WorkItem {
  key: string;
  label: string;
  detail: string | null;
  count: number;
  /** A route of the app. */
  href: string;
  /** "critical", "caution", or anything else for an entry without a colour. */
  tone: string;
  /** The higher, the more urgent. */
  urgency: number;
}

export const me = {
  worklist: () => api.get<{ items: WorkItem[] }>('/me/worklist'),
  mailbox: <T>() => api.get<T>('/me/mailbox'),
};

export const communication = {
  announcements: <T>(further?: Query) =>
    api.get<T>('/communication/announcements', { query: { status: 'PUBLISHED', ...further } }),
  announcement: <T>(id: string) => api.get<T>(path`/communication/announcements/${id}`),
  acknowledge: (id: string) => api.post(path`/communication/announcements/${id}/acknowledge`),

  threads: <T>(further?: Query) => api.get<T>('/communication/threads', { query: further }),
  unreadCount: () => api.get<{ count: number }>('/communication/threads/unread-count'),
  thread: <T>(id: string) => api.get<T>(path`/communication/threads/${id}`),
  correspondents: <T>(search?: string) => api.get<T>('/communication/correspondents', { query: { search } }),
  startThread: (thread: { subject: string; body: string; participantIds: string[] }) =>
    api.post<{ id: string }>('/communication/threads', thread),
  reply: (threadId: string, text: string) =>
    api.post(path`/communication/threads/${threadId}/messages`, { body: text }),
};

export interface SearchHit {
  id: string;
  title: string;
  subtitle?: string | null;
  /** A route of the app. */
  href: string;
}

export interface SearchGroup {
  /** "page", "notice", "book", or a kind that the server adds. */
  kind: string;
  label: string;
  items: SearchHit[];
}

export const insight = {
  /** The five best hits of each kind. */
  search: (q: string) => api.get<{ groups: SearchGroup[] }>('/me/search', { query: { q, limit: 5 } }),
  atRisk: <T>() => api.get<T>('/insight/at-risk'),
  handled: (id: string) => api.post(path`/insight/at-risk/${id}/handled`),
  refresh: () => api.post<{ scored: number; flagged: number }>('/insight/at-risk/refresh'),
  /** What a picture of a bank receipt says. */
  readReceipt: (receipt: PickedFile, giveUp?: AbortController) =>
    uploadTo<{ amount: number | null; reference?: string | null; date?: string }>(
      '/insight/read/receipt',
      receipt,
      undefined,
      giveUp,
    ),
  /** How the receipt of a payment compares with what the family typed. */
  receiptReading: <T>(paymentId: string) => api.get<T>(path`/insight/payments/${paymentId}/receipt-reading`),
  readApplicationForm: <T>(form: PickedFile) => uploadTo<T>('/insight/read/application-form', form),
};

export const appEndpoints = {
  auth,
  portal,
  library,
  courses,
  finance,
  academic,
  attendance,
  gradebook,
  approvals,
  files,
  learning,
  timetable,
  me,
  communication,
  insight,
};
