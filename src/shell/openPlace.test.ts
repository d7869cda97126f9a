/*
 * Checks where `openPlace` sends an address: to the router, out of the app, or nowhere.
 */
import { expect, test, vi } from 'vitest';
import { openPlace } from './openPlace';

/**
 * Hoisted, because `vi.mock` moves above the imports and its factories write to this list.
 */
const opened = vi.hoisted(() => [] as [where: string, address: string][]);
vi.mock('expo-router', () => ({ router: { push: (route: string) => opened.push(['app', route]) } }));
vi.mock('expo-linking', () => ({ openURL: async (address: string) => opened.push(['outside', address]) }));
vi.mock('expo-web-browser', () => ({}));

// URL parsers read a backslash as a slash and drop a tab, so both odd spellings of
// '//other.example' would name another host.
test.each([
  ['/results?class=7', 'app'],
  ['https://selam.example/calendar', 'outside'],
  ['tel:+251911223344', 'outside'],
  ['mailto:office@selam.example', 'outside'],
  ['javascript:alert(1)', 'nowhere'],
  ['intent://x#Intent;end', 'nowhere'],
  ['//other.example', 'nowhere'],
  ['/\\other.example', 'nowhere'],
  ['/\t/other.example', 'nowhere'],
  ['results', 'nowhere'],
  [null, 'nowhere'],
])('the school’s place %j leads to: %s', async (place, where) => {
  // The cases share one list.
  opened.length = 0;
  openPlace(place);
  await Promise.resolve();
  expect(opened).toEqual(where === 'nowhere' ? [] : [[where, place]]);
});
