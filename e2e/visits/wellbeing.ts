/*
 * Takes the pupil of the second visit listed, so two visits must exist.
 */
import type { Visits } from '../visits';

export default {
  '/wellbeing/health/[studentId]': {
    as: 'nurse',
    at: async ({ get }) => `/wellbeing/health/${(await get('/wellbeing/health/visits')).items[1].student.id}`,
  },
} satisfies Visits;
