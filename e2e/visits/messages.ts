/*
 * Takes the first thread, announcement and leave request; the last two parts of the decision's
 * address are its kind and id.
 */
import type { Visits } from '../visits';

export default {
  '/messages/[id]': {
    as: 'teacher',
    at: async ({ get }) => `/messages/${(await get('/communication/threads')).items[0].id}`,
  },
  '/announcements/[id]': {
    as: 'teacher',
    at: async ({ get }) => `/announcements/${(await get('/communication/announcements')).items[0].id}`,
  },
  '/inbox/decision': {
    as: 'school.owner',
    at: async ({ get }) => `/inbox/decision?kind=leave&id=${(await get('/hr/leave')).items[0].id}`,
  },
} satisfies Visits;
