/*
 * Checks that a moved link changes places with its neighbour and that a new link goes last.
 */
import { expect, it } from 'vitest';
import { endOf, moved } from './menu';

const links = [{ id: 'a' }, { id: 'b' }, { id: 'c' }];

it.each([
  [0, 1, 'bac'],
  [2, -1, 'acb'],
] as const)('moves link %i by %i and counts anew', (place, by, order) => {
  const items = moved(links, place, by);
  expect(items.map(({ id }) => id).join('')).toBe(order);
  expect(items.map(({ sortOrder }) => sortOrder)).toEqual([0, 1, 2]);
});

// [0, 4] gives 5 and not 2: the highest number counts, not how many links there are.
it.each([
  [[], 0],
  [[0, 1], 2],
  [[0, 4], 5],
])('puts a new link behind those at %j', (taken, place) => {
  expect(endOf(taken.map(sortOrder => ({ sortOrder })))).toBe(place);
});
