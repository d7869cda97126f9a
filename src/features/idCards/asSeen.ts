import type { QueryClient } from '@tanstack/react-query';
import type { IdCardRow } from '@/client/endpoints/idCards';

export const CARD_LISTS = ['id-cards', 'list'];

/**
 * Those of these cards that still stand as somebody has last seen them. Each may have been ticked in another search, so
 * the list that is read again for it need not be the one that is shown.
 */
export async function asSeen(cache: QueryClient, ids: readonly string[]) {
  const lists = cache
    .getQueryCache()
    .findAll({ queryKey: CARD_LISTS })
    .sort((a, b) => b.state.dataUpdatedAt - a.state.dataUpdatedAt);
  const statusIn = (list: (typeof lists)[number] | undefined, id: string) =>
    (list?.state.data as { items: IdCardRow[] } | undefined)?.items.find(card => card.id === id)?.status;

  const seen = ids.map(id => {
    const list = lists.find(each => statusIn(each, id));
    return { id, list, status: statusIn(list, id) };
  });
  const isNeeded = (list: (typeof lists)[number]) => seen.some(card => card.list === list);
  await cache.refetchQueries({ type: 'all', predicate: isNeeded }, { throwOnError: true });
  return seen.filter(({ id, list, status }) => statusIn(list, id) === status).map(({ id }) => id);
}
