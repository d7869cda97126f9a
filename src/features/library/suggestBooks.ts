import type { LibraryItem } from '@/client/endpoints/library';

type Suggested = Pick<LibraryItem, 'createdAt' | 'gradeLevelIds'>;

/** The newest books, those for the child's grade before all others. */
export function suggestBooks<Title extends Suggested>(
  titles: readonly Title[],
  gradeLevelId?: string | null,
  limit = 4,
): Title[] {
  const newest = [...titles].sort((a, b) =>
    a.createdAt > b.createdAt ? -1 : a.createdAt < b.createdAt ? 1 : 0,
  );
  const suits = ({ gradeLevelIds }: Title) => !!gradeLevelId && gradeLevelIds.includes(gradeLevelId);
  return [...newest.filter(suits), ...newest.filter(title => !suits(title))].slice(0, limit);
}

/** What stands on the cover of a book without a picture: the first letters of its first two words. */
export const initialsOf = (title: string) =>
  title
    .split(/\s+/)
    .filter(word => /[\p{L}\p{N}]/u.test(word))
    .slice(0, 2)
    .map(([letter]) => letter.toUpperCase())
    .join('') || '?';
