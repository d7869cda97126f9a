import type { Query, QueryClient } from '@tanstack/react-query';
import type { IdCardRow } from '@/client/endpoints/idCards';

export const CARD_LISTS = ['id-cards', 'list'];

const statusIn = ({ state }: Query, id: string) =>
  (state.data as { items: IdCardRow[] } | undefined)?.items.find(card => card.id === id)?.status;

/**
 * Those of these cards that still stand as somebody has last seen them. Each may have been ticked in another search, so
 * the list that is read again for it need not be the one that is shown.
 */
export async function asSeen(cache: QueryClient, ids: readonly string[]) {
  const latestFirst = cache
    .getQueryCache()
    .findAll({ queryKey: CARD_LISTS })
    .sort((a, b) => b.state.dataUpdatedAt - a.state.dataUpdatedAt);
  // A card that has left the list in which it was ticked stands in none, or as it was in an older one.
  const seen = ids.flatMap(id => {
    const list = latestFirst.find(each => statusIn(each, id));
    return list ? [{ id, list, status: statusIn(list, id) }] : [];
  });
  const isNeeded = (query: Query) => seen.some(({ list }) => list === query);
  await cache.refetchQueries({ type: 'all', predicate: isNeeded }, { throwOnError: true });
  return seen.filter(({ id, list, status }) => statusIn(list, id) === status).map(({ id }) => id);
}
