/*
 * Leads to the first pupil's summary in the first class; class and term come from the same answer.
 */
import type { Visits } from '../visits';

export default {
  '/ai/summaries/[id]': {
    as: 'teacher',
    at: async ({ get }) => {
      const { termId, classes } = await get('/ai/summaries/classes');
      const { pupils } = await get(`/ai/summaries?sectionId=${classes[0].sectionId}&termId=${termId}`);
      return `/ai/summaries/${pupils[0].summary.id}`;
    },
  },
} satisfies Visits;
