import { api, path, type Form, type Query } from '../adapter';

/** Course spaces, syllabuses, assignments, quizzes and lesson plans. */
export const learning = {
  courses: <T>(query?: Query) => api.get<T>('/learning/courses', { query }),
  course: <T>(id: string) => api.get<T>(path`/learning/courses/${id}`),
  createCourse: <T>(body: Form<'createCourse'>) => api.post<T>('/learning/courses', body),
  updateCourse: <T>(id: string, body: Form<'updateCourse'>) =>
    api.patch<T>(path`/learning/courses/${id}`, body),

  curricula: <T>(query?: Query) => api.get<T>('/learning/curricula', { query }),
  curriculum: <T>(id: string) => api.get<T>(path`/learning/curricula/${id}`),
  appointCurriculumOwner: <T>(id: string, ownerUserId: string | null) =>
    api.put<T>(path`/learning/curricula/${id}/owner`, { ownerUserId }),
  updateCurriculum: <T>(id: string, body: Form<'updateCurriculum'>) =>
    api.patch<T>(path`/learning/curricula/${id}`, body),
  addUnit: <T>(curriculumId: string, body: Form<'courseUnit'>) =>
    api.post<T>(path`/learning/curricula/${curriculumId}/units`, body),
  removeUnit: <T>(curriculumId: string, id: string, reason: string) =>
    api.delete<T>(path`/learning/curricula/${curriculumId}/units/${id}`, { reason }),
  addResource: <T>(curriculumId: string, body: Form<'learningResource'>) =>
    api.post<T>(path`/learning/curricula/${curriculumId}/resources`, body),
  updateUnit: <T>(curriculumId: string, id: string, body: Form<'updateCourseUnit'>) =>
    api.patch<T>(path`/learning/curricula/${curriculumId}/units/${id}`, body),
  updateResource: <T>(curriculumId: string, id: string, body: Form<'updateLearningResource'>) =>
    api.patch<T>(path`/learning/curricula/${curriculumId}/resources/${id}`, body),
  reorderCurriculum: <T>(id: string, body: Form<'reorderCurriculum'>) =>
    api.put<T>(path`/learning/curricula/${id}/order`, body),
  removeResource: <T>(curriculumId: string, id: string, reason: string) =>
    api.delete<T>(path`/learning/curricula/${curriculumId}/resources/${id}`, { reason }),
  setCoverage: <T>(courseId: string, unitId: string, covered: boolean) =>
    api.put<T>(path`/learning/courses/${courseId}/units/${unitId}/coverage`, { covered }),

  groups: <T>(courseId: string) => api.get<T>(path`/learning/courses/${courseId}/groups`),
  saveGroup: <T>(courseId: string, body: Form<'studentGroup'>) =>
    api.post<T>(path`/learning/courses/${courseId}/groups`, body),
  removeGroup: <T>(courseId: string, id: string) =>
    api.delete<T>(path`/learning/courses/${courseId}/groups/${id}`),

  createAssignment: <T>(courseId: string, body: Form<'createAssignment'>) =>
    api.post<T>(path`/learning/courses/${courseId}/assignments`, body),
  assignment: <T>(id: string) => api.get<T>(path`/learning/assignments/${id}`),
  updateAssignment: <T>(id: string, body: Form<'updateAssignment'>) =>
    api.patch<T>(path`/learning/assignments/${id}`, body),
  setAssignmentStatus: <T>(id: string, status: Form<'assignmentStatus'>['status']) =>
    api.post<T>(path`/learning/assignments/${id}/status`, { status }),
  grade: <T>(id: string, body: Form<'gradeSubmission'>) =>
    api.post<T>(path`/learning/submissions/${id}/grade`, body),

  createQuiz: <T>(curriculumId: string, body: Form<'createQuiz'>) =>
    api.post<T>(path`/learning/curricula/${curriculumId}/quizzes`, body),
  createClassQuiz: <T>(courseId: string, body: Form<'createQuiz'>) =>
    api.post<T>(path`/learning/courses/${courseId}/quizzes`, body),
  quiz: <T>(id: string) => api.get<T>(path`/learning/quizzes/${id}`),
  updateQuiz: <T>(id: string, body: Form<'updateQuiz'>) => api.patch<T>(path`/learning/quizzes/${id}`, body),
  setQuizStatus: <T>(id: string, status: Form<'assignmentStatus'>['status']) =>
    api.post<T>(path`/learning/quizzes/${id}/status`, { status }),
  addQuestion: <T>(quizId: string, body: Form<'quizQuestion'>) =>
    api.post<T>(path`/learning/quizzes/${quizId}/questions`, body),
  removeQuestion: <T>(quizId: string, id: string) =>
    api.delete<T>(path`/learning/quizzes/${quizId}/questions/${id}`),

  lessonPlans: <T>(courseId: string) => api.get<T>(path`/learning/courses/${courseId}/plans`),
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
