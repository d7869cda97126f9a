/*
 * Checks the pure helpers of `area` with small inputs: searching, numbering, partial changes and
 * paging.
 */
import { expect, test } from 'vitest';
import { change, matches, nextNumber, pageOf } from './area';

// Blank searches split into empty words, which every text contains; "solomon girma" fails because
// one word is missing.
test.each([
  [undefined, true],
  ['  ', true],
  ['solomon bekele', true],
  ['SEL-00', true],
  ['solomon girma', false],
])('searching for %j finds Solomon Alemu Bekele, SEL-0001: %s', (search, isFound) => {
  expect(matches(search, 'Solomon Alemu Bekele', null, 'SEL-0001')).toBe(isFound);
});

// The gap from 0003 to 0010 stays unfilled, and 0400 belongs to another series, so 11 + 1 gives
// 0012.
test('a series of numbers goes on after its highest, whatever was taken out of it', () => {
  expect(nextNumber('INV-2026', [])).toBe('INV-2026-0001');
  expect(nextNumber('INV-2026', ['INV-2026-0011', 'INV-2026-0002', 'INV-2025-0400'])).toBe('INV-2026-0012');
});

test('a change leaves what was not sent and empties what was sent as null', () => {
  const room = { name: 'Room 4', seats: 40, note: 'New' as string | null };
  expect(change(room, { name: undefined, note: null })).toEqual({ name: 'Room 4', seats: 40, note: null });
});

test('the last page holds what is left', () => {
  expect(pageOf([1, 2, 3, 4, 5], { page: '3', pageSize: '2' })).toEqual({
    items: [5],
    page: 3,
    pageSize: 2,
    total: 5,
  });
});
