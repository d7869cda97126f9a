/*
 * Gives addresses for applications and for checking a report card.
 */
import { trackingCodeOf } from '../../demo-school/data/applications';
import { idOf } from '../../demo-school/data/ids';
import type { Visits } from '../visits';

export default {
  '/admissions/[id]': { as: 'registrar', at: () => `/admissions/${idOf('application', 8)}` },
  '/apply/[school]/track': { as: 'parent', at: () => `/apply/selam/track?code=${trackingCodeOf(1)}` },
  '/verify/[code]': {
    as: 'parent',
    at: async ({ get }) => {
      const { children } = await get('/portal/children');
      // The card is read twice: without a term it tells which ones are available, and with the
      // first of those it holds the code.
      const card = `/portal/children/${children.at(-1).id}/report-card`;
      const { available } = await get(card);
      return `/verify/${(await get(`${card}?termId=${available[0].termId}`)).card.verification.code}`;
    },
  },
} satisfies Visits;
