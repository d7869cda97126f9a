/*
 * Runs `wholeList` through one table of cases, each pairing an edited list with what the school
 * holds now. The result is flattened to short strings, so that a case checks ids, names and order
 * at once.
 */
import { expect, test } from 'vitest';
import { wholeList } from './wholeList';

type Shelf = { id: string; name: string };
const [a, b, c] = ['a', 'b', 'c'].map(id => ({ id, name: id }));
/**
 * It has a key but no id, so an id can only come from a matching row in `now`.
 */
const travel = { key: 'new', name: 'Travel' };

test.each<{ name: string; list: (typeof travel | Shelf)[]; now: Shelf[]; saved: string[] }>([
  { name: 'the order changes', list: [b, a], now: [a, b], saved: ['b', 'a'] },
  { name: 'one is removed', list: [b], now: [a, b], saved: ['b'] },
  { name: 'one is added', list: [travel, a, b], now: [a, b], saved: ['? Travel', 'a', 'b'] },
  {
    name: 'a save whose answer was lost has added it',
    list: [travel, a, b],
    now: [{ id: 't', name: 'Travel' }, a, b],
    saved: ['t Travel', 'a', 'b'],
  },
  {
    name: 'a save whose answer was lost has added it in other words',
    list: [travel, a, b],
    now: [{ id: 't', name: 'Travl' }, a, b],
    saved: ['t Travel', 'a', 'b'],
  },
  { name: 'a colleague has added one', list: [b, a], now: [a, c, b], saved: ['b', 'a', 'c'] },
  {
    name: 'a colleague has moved one, and another is renamed here',
    list: [a, { id: 'b', name: 'B' }, travel],
    now: [b, a],
    saved: ['b B', '? Travel', 'a'],
  },
  { name: 'a colleague has removed one', list: [b, a], now: [b], saved: ['b'] },
  {
    name: 'a colleague has renamed one',
    list: [b, a],
    now: [{ id: 'a', name: 'A' }, b],
    saved: ['b', 'a A'],
  },
  {
    name: 'both have renamed one',
    list: [{ id: 'a', name: 'Z' }, b],
    now: [{ id: 'a', name: 'A' }, b],
    saved: ['a Z', 'b'],
  },
])('$name', ({ list, now, saved }) => {
  // Every case begins from a and b, so c and t in `now` count as added since. The earlier attempt
  // shares the key `new` with `travel`: that is how a held `Travl` gives its id t to the item now
  // called `Travel`.
  const whole = wholeList<Shelf, { id?: string; key?: string; name: string }>(
    { list, begun: [a, b], sent: [{ key: 'new', name: 'Travl' }] },
    now,
    ({ name }) => name,
  );
  // A missing id shows as `?`, and a name equal to its id is not repeated.
  expect(whole.map(({ id = '?', name }) => (id === name ? id : `${id} ${name}`))).toEqual(saved);
});
