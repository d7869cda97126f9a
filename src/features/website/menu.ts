import type { Form } from '@/client/adapter';
import type { MenuItem } from './MenuItemSheet';

/** The links of one place, in the order in which visitors see them. */
export const linksAt = (items: readonly MenuItem[], location: string) =>
  items.filter(item => item.location === location).sort((a, b) => a.sortOrder - b.sortOrder);

/** Where a new link goes last, also once others have been removed. */
export const endOf = (links: readonly { sortOrder: number }[]) => (links.at(-1)?.sortOrder ?? -1) + 1;

/** The order of all links of a place once one of them has gone up or down, counted anew from 0. */
export function moved(links: readonly { id: string }[], place: number, by: 1 | -1) {
  const ids = links.map(({ id }) => id);
  ids.splice(place + by, 0, ...ids.splice(place, 1));
  return ids.map((id, sortOrder) => ({ id, sortOrder }));
}

/** What the school is sent of a link: the whole of it, without what it knows by itself. */
export const bodyOf = ({ id: _, page: __, ...body }: MenuItem): Form<'menuItem'> => body;
