/*
 * Opens the first course in the teacher's own list.
 */
import type { Visits } from '../visits';

export default {
  '/learning/[id]': {
    as: 'teacher',
    at: async ({ get }) => `/learning/${(await get('/learning/courses')).items[0].id}`,
  },
} satisfies Visits;
