/*
 * The owner opens the designs, whose address has no id to fill in.
 */
import type { Visits } from '../visits';

export default {
  '/id-cards/designs': { as: 'school.owner', at: () => '/id-cards/designs' },
} satisfies Visits;
