/*
 * Opens the first tutor and the second booking of the demo data, by computed ids.
 */
import { idOf } from '../../demo-school/data/ids';
import type { Visits } from '../visits';

export default {
  '/tutoring/[tutorId]': { as: 'parent', at: () => `/tutoring/${idOf('tutor', 1)}` },
  '/tutoring/bookings/[id]': { as: 'parent', at: () => `/tutoring/bookings/${idOf('tutoring', 2)}` },
} satisfies Visits;
