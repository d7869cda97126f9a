import { handover } from '@/client/endpoints/handover';

/** The staff whom a search finds; everybody, for an empty one. */
export const accountsQuery = (search = '') => ({
  queryKey: ['handover', 'accounts', search],
  queryFn: () => handover.accounts(search || undefined),
});

/** The handovers made so far. */
export const historyQuery = { queryKey: ['handover', 'history'], queryFn: handover.history };
