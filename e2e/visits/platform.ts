/*
 * Gives the platform team's pages. "/platform" stands alone, so the pages below don't begin at the
 * home it leads to.
 */
import { idOf } from '../../demo-school/data/ids';
import type { Visits } from '../visits';

export default {
  // It only leads on to the home.
  '/platform': { as: 'platform.super.admin', at: () => '/', isAlone: true },
  '/platform/schools/[id]': {
    as: 'platform.super.admin',
    at: () => `/platform/schools/${idOf('school', 'selam')}`,
  },
  '/platform/tutoring/bookings/[id]': {
    as: 'platform.super.admin',
    at: () => `/platform/tutoring/bookings/${idOf('tutoring', 1)}`,
  },
} satisfies Visits;
