import type { LibraryCategory, LibraryItem } from '@/client/endpoints/library';

interface ShelfOfBooks {
  /** None for the books that nobody has put on a shelf. */
  id: string | null;
  name: string;
  books: LibraryItem[];
}

const textOf = new WeakMap<LibraryItem, string>();

/** All that a search looks through, put together once for each book: somebody types, and there are thousands. */
function searchText(book: LibraryItem): string {
  const known = textOf.get(book);
  if (known !== undefined) return known;
  const { title, subtitle, author, isbn, publisher } = book;
  const text = [title, subtitle, author, isbn, publisher].filter(Boolean).join('\n').toLowerCase();
  textOf.set(book, text);
  return text;
}

interface Wanted {
  typed: string;
  /** Every shelf, when absent. */
  shelfId?: string;
}

/** The books that fit, shelf by shelf in the library's order; what stands on no shelf comes last. */
export function findBooks(
  catalogue: readonly LibraryItem[],
  shelves: readonly LibraryCategory[],
  { typed, shelfId }: Wanted,
): ShelfOfBooks[] {
  const needle = typed.trim().toLowerCase();
  const found = new Map<string | null, ShelfOfBooks>();
  for (const book of catalogue) {
    if (shelfId && book.categoryId !== shelfId) continue;
    if (needle && !searchText(book).includes(needle)) continue;
    const id = book.categoryId ?? null;
    const shelf = found.get(id);
    if (shelf) shelf.books.push(book);
    else found.set(id, { id, name: (id && book.category) || 'Not on a shelf yet', books: [book] });
  }
  const places = new Map(shelves.map(({ id }, place) => [id, place]));
  // A shelf that the list doesn't hold yet stands before those that it does.
  const placeOf = ({ id }: ShelfOfBooks) => (id === null ? Infinity : (places.get(id) ?? -1));
  return [...found.values()].sort((a, b) => {
    const [first, second] = [placeOf(a), placeOf(b)];
    return first === second ? 0 : first - second;
  });
}
