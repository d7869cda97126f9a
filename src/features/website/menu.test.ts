import { expect, it } from 'vitest';
import { moved } from './menu';

const links = [{ id: 'a' }, { id: 'b' }, { id: 'c' }];

it.each([
  [0, 1, 'bac'],
  [2, -1, 'acb'],
] as const)('moves link %i by %i and counts anew', (place, by, order) => {
  const items = moved(links, place, by);
  expect(items.map(({ id }) => id).join('')).toBe(order);
  expect(items.map(({ sortOrder }) => sortOrder)).toEqual([0, 1, 2]);
});
