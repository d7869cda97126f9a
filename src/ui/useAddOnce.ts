import { useQueryClient, type QueryKey } from '@tanstack/react-query';
import { isUnanswered, OutcomeUnknown } from '@/client/unanswered';

interface ListQuery<Item> {
  queryKey: QueryKey;
  queryFn: () => Promise<{ items: Item[] }>;
}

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
    const known = new Set((await cache.ensureQueryData(list)).items.map(({ id }) => id));
    try {
      return await add();
    } catch (failure) {
      if (!isUnanswered(failure)) throw failure;
      const { items } = await cache.fetchQuery({ ...list, staleTime: 0, retry: false }).catch(() => {
        throw new OutcomeUnknown();
      });
      const added = items.find(item => !known.has(item.id) && isIt(item));
      if (!added) throw failure;
      return added;
    }
  };
}
