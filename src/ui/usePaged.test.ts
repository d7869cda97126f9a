/*
 * Checks where paging ends: of 50 records page 2 is the last, as 2 * 25 reaches the total.
 */
import { expect, it } from 'vitest';
import { nextPage } from '@/ui/usePaged';

it.each([
  [1, 60, 2],
  [2, 60, 3],
  [3, 60, undefined],
  [2, 50, undefined],
  [1, 0, undefined],
])('after page %s of %s records comes page %s', (page, total, next) => {
  expect(nextPage({ items: [], page, pageSize: 25, total })).toBe(next);
});
