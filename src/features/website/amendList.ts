import type { QueryClient, QueryKey } from '@tanstack/react-query';

/**
 * Puts what the school has just taken into a list that is still being read again: the next step begins with a record of
 * this list and sends the whole of it.
 */
export function amendList<Item extends { id: string }>(
  cache: QueryClient,
  list: { queryKey: QueryKey; queryFn: () => Promise<{ items: Item[] }> },
  changes: readonly (Partial<NoInfer<Item>> & { id: string })[],
) {
  const changed = new Map(changes.map(change => [change.id, change]));
  cache.setQueryData<{ items: Item[] }>(
    list.queryKey,
    now => now && { ...now, items: now.items.map(item => ({ ...item, ...changed.get(item.id) })) },
  );
}
