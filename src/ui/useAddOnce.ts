import { useQueryClient, type QueryKey } from '@tanstack/react-query';
import { useRef } from 'react';
import { makeSure, outcomeUnknown } from '@/client/unanswered';

export type List<Item> = Item[] | { items: Item[] } | { messages: Item[] };

export interface ListQuery<Item> {
  queryKey: QueryKey;
  queryFn: () => Promise<List<Item>>;
}

const itemsOf = <Item>(list: List<Item>) =>
  Array.isArray(list) ? list : 'items' in list ? list.items : list.messages;

/**
 * Adds something to a list of the school’s that must not stand there twice, such as a bill. A lost answer says nothing
 * about it, so the list is read again: only what is not in it has failed. A second press looks once more before it adds
 * anything, for the list may have been out of reach, or the school still at work.
 */
export function useAddOnce<Item extends { id: string }>(list: ListQuery<Item>) {
  const cache = useQueryClient();
  /** What stood in the list before an attempt of which nobody knows how it ended. */
  const before = useRef<ReadonlySet<string>>(null);
  return async <Added>(
    add: (present: Item[]) => Promise<Added>,
    /** Whether something new in the list is what was to be added. */
    isIt: (item: Item) => boolean,
  ): Promise<Added | Item> => {
    const findNew = async (known: ReadonlySet<string>) => {
      const now = await cache.fetchQuery({ ...list, staleTime: 0, retry: false });
      return itemsOf(now).find(item => !known.has(item.id) && isIt(item));
    };
    const arrived = before.current && (await findNew(before.current).catch(outcomeUnknown));
    if (arrived) {
      before.current = null;
      return arrived;
    }
    // Without what was added last, a list that has not been read again since would take that for this.
    const present = itemsOf(await cache.fetchQuery({ ...list, staleTime: Infinity }));
    const known = before.current ?? new Set(present.map(({ id }) => id));
    const added = await makeSure<Added | Item>(
      () => add(present),
      () => {
        before.current = known;
        return findNew(known);
      },
    );
    before.current = null;
    return added;
  };
}
