/*
 * Opens the first class in the vice principal's list.
 */
import type { Visits } from '../visits';

export default {
  '/academic/classes/[id]': {
    as: 'vice.principal',
    at: async ({ get }) => `/academic/classes/${(await get('/academic/classes')).items[0].id}`,
  },
} satisfies Visits;
