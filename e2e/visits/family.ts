import type { Visits } from '../visits';

export default {
  '/profile-setup': { as: 'new.parent' },
  '/portal/[studentId]': {
    as: 'parent',
    at: async ({ get }) => `/portal/${(await get('/portal/children')).children.at(-1).id}`,
  },
} satisfies Visits;
