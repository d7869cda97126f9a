/*
 * Opens a club the pupil belongs to. The address takes the club's id, not the membership's.
 */
import type { Visits } from '../visits';

export default {
  '/portal/[studentId]/clubs/[clubId]': {
    as: 'student',
    at: async ({ get }) => {
      const [{ id }] = (await get('/portal/children')).children;
      const { memberships } = await get(`/portal/children/${id}/clubs`);
      return `/portal/${id}/clubs/${memberships[0].club.id}`;
    },
  },
} satisfies Visits;
