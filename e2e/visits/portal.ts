/*
 * Gives a pupil's and a parent's pages in the portal.
 */
import { idOf } from '../../demo-school/data/ids';
import type { Visits } from '../visits';

/**
 * The quiz's id is derived from the course's id, so both addresses below hang on this one.
 */
const GEOGRAPHY = idOf('course', '9A GEO');

export default {
  '/profile-setup': { as: 'new.parent' },
  '/portal/[studentId]': {
    as: 'parent',
    at: async ({ get }) => `/portal/${(await get('/portal/children')).children.at(-1).id}`,
  },
  // It only leads on to the results.
  '/portal/[studentId]/report-card': { as: 'student', at: () => '/portal/me/results' },
  '/portal/[studentId]/hand-in': {
    as: 'student',
    at: async ({ account, get }) => {
      const { items } = await get(`/portal/children/${account.personId}/work`);
      return `/portal/me/hand-in?assignmentId=${items[0].id}`;
    },
  },
  '/portal/[studentId]/courses/[courseId]': { as: 'student', at: () => `/portal/me/courses/${GEOGRAPHY}` },
  '/portal/[studentId]/quizzes/[quizId]': {
    as: 'student',
    // The course goes along in the query, since the path names the quiz alone.
    at: () => `/portal/me/quizzes/${idOf('quiz', GEOGRAPHY)}?courseId=${GEOGRAPHY}`,
  },
} satisfies Visits;
