import type { Visits } from '../visits';

/** It is open to everybody; only a signed-in visitor is told an address of their own. */
export default {
  '/apply/[school]': { as: 'parent', at: () => '/apply/selam' },
} satisfies Visits;
