/*
 * Checks the limits of a typed number and what a new block still lacks for the schema.
 */
import { expect, it } from 'vitest';
import { blockSchema } from '@/schemas';
import { BLOCK_TYPES, limitFrom, newBlock } from './blocks';

// "0" gives 3 because it counts as nothing typed, while "-4" is raised to 1.
it.each([
  ['5', 5],
  ['35', 9],
  ['-4', 1],
  ['2.5', 2],
  ['', 3],
  ['0', 3],
  ['x', 3],
])('shows so many articles for "%s"', (typed, limit) => expect(limitFrom(typed)).toBe(limit));

it('begins every block as the school knows it, with nothing but blanks to fill in', () => {
  const blanks = BLOCK_TYPES.filter(type => !blockSchema.safeParse(newBlock(type)).success);
  expect(blanks).toEqual(['stats', 'cards', 'gallery', 'cta', 'faq', 'people']);
});
