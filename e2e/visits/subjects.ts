/*
 * Opens a pupil's geography course and its quiz, with ids computed from names and without asking
 * the school.
 */
import { idOf } from '../../demo-school/data/ids';
import type { Visits } from '../visits';

const GEOGRAPHY = idOf('course', '9A GEO');

export default {
  '/portal/[studentId]/courses/[courseId]': { as: 'student', at: () => `/portal/me/courses/${GEOGRAPHY}` },
  '/portal/[studentId]/quizzes/[quizId]': {
    as: 'student',
    at: () => `/portal/me/quizzes/${idOf('quiz', GEOGRAPHY)}?courseId=${GEOGRAPHY}`,
  },
} satisfies Visits;
