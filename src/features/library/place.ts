import { dotted } from '@/ui/words';
/** Where a copy stands, as its record has it. */
export interface Place {
  section?: string | null;
  shelf?: string | null;
  row?: string | null;
}

/** "Science · Shelf 4 · Row 2", in the reader's words for shelf and row; nothing for a copy without a place. */
export function placeLine({ section, shelf, row }: Place, words: { shelf: string; row: string }) {
  const named = (word: string, value?: string | null) => value?.trim() && `${word} ${value.trim()}`;
  return dotted(section?.trim(), named(words.shelf, shelf), named(words.row, row)) || null;
}
