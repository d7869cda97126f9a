import type { LibraryCategory } from '@/client/endpoints/library';
import { wholeList, type ListEdits } from '@/ui/wholeList';

/** A shelf in the list that is being edited. */
export interface EditedShelf {
  /** Tells it from the others, also before the school knows it. */
  key: string;
  id?: string;
  name: string;
}

export const MOST_SHELVES = 40;

export const asEdited = (saved: readonly LibraryCategory[]): EditedShelf[] =>
  saved.map(({ id, name }) => ({ key: id, id, name }));

let added = 0;
export const newShelf = (): EditedShelf => ({ key: `new ${(added += 1)}`, name: '' });

/** The list with one shelf a place earlier (-1) or later (1). */
export function moved<Item>(list: readonly Item[], from: number, by: -1 | 1): Item[] {
  const result = [...list];
  result.splice(from + by, 0, ...result.splice(from, 1));
  return result;
}

/** What the school is to keep, exactly; a shelf without a name is none. */
export const toSave = (edits: ListEdits<EditedShelf, LibraryCategory>, now: readonly LibraryCategory[]) =>
  wholeList(edits, now, ({ name }) => name.trim())
    .map(({ id, name }) => ({ ...(id && { id }), name: name.trim() }))
    .filter(({ name }) => name);
