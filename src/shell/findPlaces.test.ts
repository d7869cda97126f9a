/*
 * Tests the menu search against a principal's real menu, then the choice of server hits to show
 * beside its results.
 */
import { expect, it } from 'vitest';
import { hitsBeside, placesMatching } from '@/shell/findPlaces';
import { navigationFor, type NavItem } from '@/shell/menu';

const menu = navigationFor(['PRINCIPAL'], false);
/**
 * Translates one label only, so 'ቅንብ' must match through labelOf and 'settings' through the item's
 * English label.
 */
const amharic = (item: NavItem) => (item.labelKey === 'nav.settings' ? 'ቅንብሮች' : item.label);
const hrefs = (typed: string) =>
  placesMatching(menu, typed, amharic).flatMap(({ items }) => items.map(({ href }) => href));

it.each([
  ['  GradeBOOK ', ['/gradebook']],
  ['bells', ['/timetable/setup']],
  ['ቅንብ', ['/settings']],
  ['settings', ['/settings']],
  ['nowhere', []],
])('finds places by their own words, by English ones and by what they are for: %s', (typed, expected) => {
  expect(hrefs(typed)).toEqual(expected);
});

it('shows everything but the home tab while nothing is typed', () => {
  const all = menu.flatMap(({ items }) => items.map(({ href }) => href));
  expect(all).toContain('/');
  expect(hrefs(' ')).toEqual(all.filter(href => href !== '/'));
});

it('adds the first three pages that the person may open and does not see already, and every other hit', () => {
  const group = (kind: string, ...found: string[]) => ({
    kind,
    label: kind,
    items: found.map(href => ({ id: href, title: href, href })),
  });
  // '/platform' is not in a principal's menu and '/settings' already shows, so the limit of three
  // starts counting at '/students' and shuts out '/audit'. The four notices pass uncut, and the
  // empty book group disappears.
  const groups = [
    group('page', '/platform', '/settings', '/students', '/results', '/staff', '/library', '/audit'),
    group('notice', '/1', '/2', '/3', '/4'),
    group('book'),
  ];
  const shown = placesMatching(menu, 'settings', amharic);
  expect(hitsBeside(groups, menu, shown).map(({ items }) => items.map(({ href }) => href))).toEqual([
    ['/students', '/results', '/staff'],
    ['/1', '/2', '/3', '/4'],
  ]);
});
