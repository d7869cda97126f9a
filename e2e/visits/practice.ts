/*
 * Starts the first paper, since an attempt has no address before; each call therefore posts to the
 * school.
 */
import type { Visits } from '../visits';

export default {
  '/exam-practice/[attemptId]': {
    as: 'student12',
    at: async ({ get, post }) => {
      const { papers } = await get('/practice');
      return `/exam-practice/${(await post(`/practice/papers/${papers[0].id}/start`)).attemptId}`;
    },
  },
} satisfies Visits;
