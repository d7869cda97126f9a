import type { SearchGroup } from '@/client/endpoints/app';
import type { NavItem, NavSection } from '@/shell/menu';

const PAGE_HITS = 3;

/**
 * The places that the typed text fits, all but the home tab when there is none. English words find a place in
 * every language.
 */
export function placesMatching(
  menu: readonly NavSection[],
  text: string,
  labelOf: (item: NavItem) => string,
): NavSection[] {
  const needle = text.trim().toLowerCase();
  const fits = (item: NavItem) =>
    [labelOf(item), item.label, item.detail ?? ''].some(words => words.toLowerCase().includes(needle));
  return menu
    .map(section => ({ ...section, items: section.items.filter(item => item.href !== '/' && fits(item)) }))
    .filter(({ items }) => items.length > 0);
}

/** What the school found besides: of the pages a few that the person may open and that don't show already. */
export function hitsBeside(
  groups: readonly SearchGroup[],
  menu: readonly NavSection[],
  shown: readonly NavSection[],
): SearchGroup[] {
  const hrefsOf = (sections: readonly NavSection[]) =>
    new Set(sections.flatMap(({ items }) => items.map(({ href }) => href)));
  const offered = hrefsOf(menu);
  const seen = hrefsOf(shown);
  return groups
    .map(group =>
      group.kind === 'page'
        ? {
            ...group,
            items: group.items.filter(({ href }) => offered.has(href) && !seen.has(href)).slice(0, PAGE_HITS),
          }
        : group,
    )
    .filter(({ items }) => items.length > 0);
}
