/** Lists as the school holds them, and what is asked of them. */
import type { QueryKey } from '@tanstack/react-query';

export type List<Item> = Item[] | { items: Item[] } | { messages: Item[] };

export interface ListQuery<Item> {
  queryKey: QueryKey;
  queryFn: () => Promise<List<Item>>;
}

export const itemsOf = <Item>(list: List<Item>) =>
  Array.isArray(list) ? list : 'items' in list ? list.items : list.messages;

/** A list that can be read anew: its query, or a function that reads it. */
export type Readable<Item> = Pick<ListQuery<Item>, 'queryFn'> | (() => Promise<List<Item>>);

const read = async <Item>(list: Readable<Item>) =>
  itemsOf(await (typeof list === 'function' ? list() : list.queryFn()));

/** For a `lookUp`: the record of the list by which one sees that a step was taken, if there is one now. */
export const standsIn =
  <Item, Given = void>(list: Readable<Item>, isIt: (item: Item, given: Given) => unknown) =>
  async (given: Given) =>
    (await read(list)).find(item => isIt(item, given));

/**
 * For the `lookUp` of a removal, which the school refuses the second time: whether the list is without it now. Where the
 * change is given a reason rather than the record or its id: `() => goneFrom(list)(record)`.
 */
export const goneFrom =
  <Item extends { id: string }>(list: Readable<Item>) =>
  async (removed: string | { id: string }) => {
    const id = typeof removed === 'string' ? removed : removed.id;
    // No record is called like a reason, so it would always seem gone.
    if (/\s/.test(id)) throw new Error(`This is no id: ${id}`);
    return (await read(list)).every(item => item.id !== id);
  };

/** For `useSheet`: reads a list of the page again, and finds in it what was tapped. */
export const oneOf =
  <Item extends { id: string }>(list: {
    refetch: (options: { throwOnError: true }) => Promise<{ data?: List<Item> }>;
  }) =>
  async ({ id }: { id: string }) => {
    const { data = [] } = await list.refetch({ throwOnError: true });
    return itemsOf(data).find(item => item.id === id);
  };
