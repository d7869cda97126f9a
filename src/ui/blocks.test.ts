/*
 * Checks which blocks are drawn for a stretch of the list, and how much room is kept above and
 * below them.
 */
import { expect, test } from 'vitest';
import { blocksBetween } from './blocks';

const tenOf100 = (from: number, to: number, heights: (number | undefined)[] = []) =>
  blocksBetween(from, to, 10, heights, 100);

test.each([
  ['the top of the list', -300, 250, { first: 0, last: 2, above: 0, below: 700 }],
  ['the middle', 350, 650, { first: 3, last: 6, above: 300, below: 300 }],
  ['the end', 850, 1500, { first: 8, last: 9, above: 800, below: 0 }],
  ['a page that stands above the list', -900, -400, { first: 0, last: 0, above: 0, below: 900 }],
  ['a page that stands below the list', 1400, 1900, { first: 9, last: 9, above: 900, below: 0 }],
])('%s', (_where, from, to, drawn) => {
  expect(tenOf100(from, to)).toEqual(drawn);
});

test('blocks that were drawn count with their own height, the others with their average', () => {
  // The drawn ones average 150. Block 0 ends at 200, before 250, and block 2 begins at 300; the
  // seven after it take 7 × 150 = 1050.
  expect(tenOf100(250, 350, [200, 100])).toEqual({ first: 1, last: 2, above: 200, below: 1050 });
});

test('a last block that holds few rows takes little room', () => {
  // Below lie one whole block of 200 and a quarter of one, 50.
  expect(blocksBetween(0, 50, 2.25, [200], 100)).toEqual({ first: 0, last: 0, above: 0, below: 250 });
});

test('a list without rows has nothing to draw', () => {
  expect(blocksBetween(0, 500, 0, [], 100)).toEqual({ first: 0, last: 0, above: 0, below: 0 });
});
