/*
 * Gives the addresses of a family's pages.
 */
import type { Visits } from '../visits';

export default {
  '/profile-setup': { as: 'new.parent' },
  '/portal/[studentId]': {
    as: 'parent',
    // The last child in the parent's list is taken.
    at: async ({ get }) => `/portal/${(await get('/portal/children')).children.at(-1).id}`,
  },
  // It only leads on to the results.
  '/portal/[studentId]/report-card': { as: 'student', at: () => '/portal/me/results' },
  '/portal/[studentId]/hand-in': {
    as: 'student',
    // The work is asked for by the pupil's real id, while the address says "me".
    at: async ({ account, get }) => {
      const { items } = await get(`/portal/children/${account.personId}/work`);
      return `/portal/me/hand-in?assignmentId=${items[0].id}`;
    },
  },
} satisfies Visits;
