/*
 * Opens the first page and the first album; the editor must have one of each.
 */
import type { Visits } from '../visits';

export default {
  '/website/pages/[id]': {
    as: 'cms.editor',
    at: async ({ get }) => `/website/pages/${(await get('/cms/pages')).items[0].id}`,
  },
  '/website/gallery/[id]': {
    as: 'cms.editor',
    at: async ({ get }) => `/website/gallery/${(await get('/cms/albums')).items[0].id}`,
  },
} satisfies Visits;
