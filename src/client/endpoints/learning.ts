import { api, path, type Form, type Query } from '../adapter';

/** Something to learn from, as the syllabus of a subject holds it. */
export interface LearningResource {
  id: string;
  /** Its chapter; none when it is for the whole subject. */
  unitId: string | null;
  /** TEXT is a note typed into the app. */
  kind: 'FILE' | 'VIDEO' | 'TEXT' | 'LINK';
  title: string;
  description?: string | null;
  body?: string | null;
  url?: string | null;
  fileId?: string | null;
  file?: { url?: string | null; name: string; mimeType: string; sizeBytes?: number | null } | null;
  /** Pupils see it. */
  isPublished: boolean;
}

/** A chapter as the syllabus has it; the screens number chapters by their place. */
export interface Chapter {
  id: string;
  title: string;
  description: string | null;
  /** "YYYY-MM-DD" */
  startsOn: string | null;
  endsOn: string | null;
  isPublished: boolean;
}

/** What a year group learns in a subject in one year. All its classes read the same one. */
export interface Syllabus {
  id: string;
  subject: { name: string; gradeLevel: { name: string } };
  academicYear: { label: string };
  description?: string | null;
  /** The account of who writes it. */
  ownerUserId: string | null;
  ownerName: string | null;
  isPublished: boolean;
  /** In their order. */
  units: Chapter[];
  /** In their order within each chapter. */
  resources: LearningResource[];
}

export interface ListedSyllabus {
  id: string;
  subject: { name: string; gradeLevel: { id: string; name: string } };
  ownerName: string | null;
  counts: { units: number; resources: number; quizzes: number };
  isPublished: boolean;
}

export type ContentStatus = Form<'assignmentStatus'>['status'];

/** One subject as one class is taught it in a year. */
export interface CourseSpace {
  id: string;
  subject: { name: string };
  section: { name: string };
  academicYear: { label: string };
  /** The class sees it. */
  isPublished: boolean;
}

export interface ListedCourse extends CourseSpace {
  counts: { resources: number; assignments: number; quizzes: number };
}

/** A chapter of the syllabus, and when this class has been through it. */
export interface CourseUnit {
  id: string;
  title: string;
  coveredOn: string | null;
  isPublished: boolean;
}

export interface ListedAssignment {
  id: string;
  title: string;
  kind: string;
  dueAt: string;
  maxScore: number;
  submissionCount: number;
  status: ContentStatus;
  allowsLate?: boolean;
}

export interface ListedQuiz {
  id: string;
  title: string;
  /** GRADE: part of the syllabus, for all classes of the year group. */
  scope: 'CLASS' | 'GRADE';
  opensAt: string | null;
  closesAt: string | null;
  status: ContentStatus;
}

export interface CourseDetail extends CourseSpace {
  section: { id: string; name: string; gradeLevel?: { name: string } | null };
  description?: string | null;
  curriculumId: string;
  /** Who writes the syllabus. */
  curriculumOwnerUserId: string | null;
  units: CourseUnit[];
  resources: LearningResource[];
  assignments: ListedAssignment[];
  quizzes: ListedQuiz[];
}

/** What a pupil handed in, as the teacher reads it. */
export interface HandIn {
  id: string;
  /** "SUBMITTED" until it is marked. */
  status: string;
  score: number | null;
  feedback: string | null;
  submittedAt: string | null;
  isLate: boolean;
  body: string | null;
  linkUrl: string | null;
  /** Without an address once the file is gone. */
  files: { id: string; name: string; url: string | null }[];
  student: Classmate;
}

interface Classmate {
  firstName: string;
  lastName: string;
  studentNumber: string;
}

/** A piece of homework with all that has come back. */
export interface AssignmentToMark {
  title: string;
  instructions?: string | null;
  course: { subject: { name: string }; section: { name: string } };
  dueAt: string;
  maxScore: number;
  submissionKind: NonNullable<Form<'createAssignment'>['submissionKind']>;
  status: ContentStatus;
  allowsLate: boolean;
  stats: { submitted: number; expected: number; graded: number; late: number };
  submissions: HandIn[];
  notSubmitted: (Classmate & { id: string })[];
}

export type QuestionKind = NonNullable<Form<'quizQuestion'>['kind']>;

export interface QuizQuestion {
  id: string;
  kind: QuestionKind;
  prompt: string;
  points: number | string;
  sequence: number;
  options: { id: string; label: string; isCorrect: boolean }[];
  acceptedAnswers: string[];
}

export interface QuizAttempt {
  id: string;
  student: Classmate;
  attemptNumber: number;
  /** None while the pupil is at it. */
  submittedAt: string | null;
  /** A short answer waits for a person. */
  needsMarking: boolean;
  isPassing: boolean;
  /** None until it is marked. */
  percent: number | string | null;
  score: number | string | null;
  maxScore: number | string;
}

/** A quiz with its paper and what came back. */
export interface Quiz {
  title: string;
  status: ContentStatus;
  instructions: string | null;
  totalPoints: number;
  maxAttempts: number;
  passMarkPercent: number | string;
  timeLimitMinutes: number | null;
  questions: QuizQuestion[];
  attempts: QuizAttempt[];
}

export interface StudentGroup {
  id: string;
  name: string;
  leaderStudentId: string;
  members: { studentId: string; name: string; isLeader: boolean }[];
}

export interface LessonPlan {
  id: string;
  title: string;
  /** The Monday of its week. */
  weekOf: string;
  status: string;
  /** Why it was sent back. */
  reviewNote?: string | null;
  objectives?: string | null;
  activities?: string | null;
}

/** Course spaces, syllabuses, assignments, quizzes and lesson plans. */
export const learning = {
  courses: (query?: Query) => api.get<{ items: ListedCourse[] }>('/learning/courses', { query }),
  course: (id: string) => api.get<CourseDetail>(path`/learning/courses/${id}`),
  createCourse: <T>(body: Form<'createCourse'>) => api.post<T>('/learning/courses', body),
  updateCourse: <T>(id: string, body: Form<'updateCourse'>) =>
    api.patch<T>(path`/learning/courses/${id}`, body),

  curricula: (query?: Query) => api.get<{ items: ListedSyllabus[] }>('/learning/curricula', { query }),
  curriculum: (id: string) => api.get<Syllabus>(path`/learning/curricula/${id}`),
  appointCurriculumOwner: <T>(id: string, ownerUserId: string | null) =>
    api.put<T>(path`/learning/curricula/${id}/owner`, { ownerUserId }),
  // These answer with the whole syllabus as it then stands.
  updateCurriculum: (id: string, body: Form<'updateCurriculum'>) =>
    api.patch<Syllabus>(path`/learning/curricula/${id}`, body),
  addUnit: (curriculumId: string, body: Form<'courseUnit'>) =>
    api.post<Syllabus>(path`/learning/curricula/${curriculumId}/units`, body),
  removeUnit: (curriculumId: string, id: string, reason: string) =>
    api.delete<Syllabus>(path`/learning/curricula/${curriculumId}/units/${id}`, { reason }),
  addResource: (curriculumId: string, body: Form<'learningResource'>) =>
    api.post<Syllabus>(path`/learning/curricula/${curriculumId}/resources`, body),
  updateUnit: (curriculumId: string, id: string, body: Form<'updateCourseUnit'>) =>
    api.patch<Syllabus>(path`/learning/curricula/${curriculumId}/units/${id}`, body),
  updateResource: (curriculumId: string, id: string, body: Form<'updateLearningResource'>) =>
    api.patch<Syllabus>(path`/learning/curricula/${curriculumId}/resources/${id}`, body),
  reorderCurriculum: (id: string, body: Form<'reorderCurriculum'>) =>
    api.put<Syllabus>(path`/learning/curricula/${id}/order`, body),
  removeResource: (curriculumId: string, id: string, reason: string) =>
    api.delete<Syllabus>(path`/learning/curricula/${curriculumId}/resources/${id}`, { reason }),
  setCoverage: <T>(courseId: string, unitId: string, covered: boolean) =>
    api.put<T>(path`/learning/courses/${courseId}/units/${unitId}/coverage`, { covered }),

  groups: (courseId: string) =>
    api.get<{ items: StudentGroup[] }>(path`/learning/courses/${courseId}/groups`),
  saveGroup: <T>(courseId: string, body: Form<'studentGroup'>) =>
    api.post<T>(path`/learning/courses/${courseId}/groups`, body),
  removeGroup: <T>(courseId: string, id: string) =>
    api.delete<T>(path`/learning/courses/${courseId}/groups/${id}`),

  createAssignment: <T>(courseId: string, body: Form<'createAssignment'>) =>
    api.post<T>(path`/learning/courses/${courseId}/assignments`, body),
  assignment: (id: string) => api.get<AssignmentToMark>(path`/learning/assignments/${id}`),
  updateAssignment: <T>(id: string, body: Form<'updateAssignment'>) =>
    api.patch<T>(path`/learning/assignments/${id}`, body),
  setAssignmentStatus: <T>(id: string, status: ContentStatus) =>
    api.post<T>(path`/learning/assignments/${id}/status`, { status }),
  grade: <T>(id: string, body: Form<'gradeSubmission'>) =>
    api.post<T>(path`/learning/submissions/${id}/grade`, body),

  createQuiz: (curriculumId: string, body: Form<'createQuiz'>) =>
    api.post<{ id: string }>(path`/learning/curricula/${curriculumId}/quizzes`, body),
  createClassQuiz: (courseId: string, body: Form<'createQuiz'>) =>
    api.post<{ id: string }>(path`/learning/courses/${courseId}/quizzes`, body),
  quiz: (id: string) => api.get<Quiz>(path`/learning/quizzes/${id}`),
  updateQuiz: <T>(id: string, body: Form<'updateQuiz'>) => api.patch<T>(path`/learning/quizzes/${id}`, body),
  setQuizStatus: <T>(id: string, status: ContentStatus) =>
    api.post<T>(path`/learning/quizzes/${id}/status`, { status }),
  addQuestion: <T>(quizId: string, body: Form<'quizQuestion'>) =>
    api.post<T>(path`/learning/quizzes/${quizId}/questions`, body),
  removeQuestion: <T>(quizId: string, id: string) =>
    api.delete<T>(path`/learning/quizzes/${quizId}/questions/${id}`),

  lessonPlans: (courseId: string) =>
    api.get<{ items: LessonPlan[] }>(path`/learning/courses/${courseId}/plans`),
  saveLessonPlan: <T>(courseId: string, body: Form<'lessonPlan'>) =>
    api.post<T>(path`/learning/courses/${courseId}/plans`, body),
  submitLessonPlan: <T>(id: string) => api.post<T>(path`/learning/plans/${id}/submit`),
  reviewLessonPlan: <T>(id: string, body: Form<'reviewLessonPlan'>) =>
    api.post<T>(path`/learning/plans/${id}/review`, body),

  myCourses: <T>(studentId: string) => api.get<T>(path`/learning/my/${studentId}/courses`),
  myCourse: <T>(studentId: string, courseId: string) =>
    api.get<T>(path`/learning/my/${studentId}/courses/${courseId}`),
  submit: <T>(studentId: string, assignmentId: string, body: Form<'submitAssignment'>) =>
    api.post<T>(path`/learning/my/${studentId}/assignments/${assignmentId}/submit`, body),
  startQuiz: <T>(studentId: string, quizId: string) =>
    api.post<T>(path`/learning/my/${studentId}/quizzes/${quizId}/start`),
  attempt: <T>(studentId: string, attemptId: string) =>
    api.get<T>(path`/learning/my/${studentId}/attempts/${attemptId}`),
  submitAttempt: <T>(studentId: string, attemptId: string, answers: Form<'submitAttempt'>['answers']) =>
    api.post<T>(path`/learning/my/${studentId}/attempts/${attemptId}/submit`, { answers }),
};
