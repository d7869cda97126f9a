import { useQueryClient, type QueryKey } from '@tanstack/react-query';
import { isUnanswered, OutcomeUnknown } from '@/client/unanswered';

type List<Item> = Item[] | { items: Item[] } | { messages: Item[] };

interface ListQuery<Item> {
  queryKey: QueryKey;
  queryFn: () => Promise<List<Item>>;
}

const itemsOf = <Item>(list: List<Item>) =>
  Array.isArray(list) ? list : 'items' in list ? list.items : list.messages;

/**
 * Adds something to a list of the school’s that must not stand there twice, such as a bill. A lost answer says nothing
 * about it, so the list is read again: only what is not in it has failed, and a second press adds it.
 */
export function useAddOnce<Item extends { id: string }>(list: ListQuery<Item>) {
  const cache = useQueryClient();
  return async <Added>(
    add: () => Promise<Added>,
    /** Whether something new in the list is what was to be added. */
    isIt: (item: Item) => boolean,
  ): Promise<Added | Item> => {
    // Without what was added last, a list that has not been read again since would take that for this.
    const known = new Set(
      itemsOf(await cache.fetchQuery({ ...list, staleTime: Infinity })).map(({ id }) => id),
    );
    try {
      return await add();
    } catch (failure) {
      if (!isUnanswered(failure)) throw failure;
      const now = await cache.fetchQuery({ ...list, staleTime: 0, retry: false }).catch(() => {
        throw new OutcomeUnknown();
      });
      const added = itemsOf(now).find(item => !known.has(item.id) && isIt(item));
      if (!added) throw failure;
      return added;
    }
  };
}
