/*
 * Opens the first pupil the registrar finds; one record is enough.
 */
import type { Visits } from '../visits';

export default {
  '/students/[id]': {
    as: 'registrar',
    at: async ({ get }) => `/students/${(await get('/students?pageSize=1')).items[0].id}`,
  },
} satisfies Visits;
