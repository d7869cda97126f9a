/*
 * Gives the teacher's pages about courses and work. Some ids are computed by idOf from a name and
 * need no request; others are read from the school.
 */
import { idOf } from '../../demo-school/data/ids';
import type { Visits } from '../visits';

export default {
  '/learning/[id]': {
    as: 'teacher',
    at: async ({ get }) => `/learning/${(await get('/learning/courses')).items[0].id}`,
  },
  '/learning/assignments/[id]': {
    as: 'teacher',
    at: () => `/learning/assignments/${idOf('assignment', '9A MAT Measure your classroom')}`,
  },
  '/learning/quizzes/[id]': {
    as: 'teacher',
    at: async ({ get }) => {
      // The course is fixed by its name, but which quiz opens depends on the order of its list.
      const { quizzes } = await get(`/learning/courses/${idOf('course', '9A MAT')}`);
      return `/learning/quizzes/${quizzes[0].id}`;
    },
  },
  '/learning/curriculum/[id]': {
    as: 'teacher',
    at: async ({ get }) => `/learning/curriculum/${(await get('/learning/curricula')).items[0].id}`,
  },
} satisfies Visits;
