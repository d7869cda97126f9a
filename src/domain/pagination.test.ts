/*
 * Checks the page arithmetic at its edges.
 */
import { expect, it } from 'vitest';
import { buildPaginationMeta } from './pagination';

// Each row is both the input and the whole expected result. 41 entries by 20 round up to 3 pages,
// and page 5 of 1 still has a previous page.
it.each([
  { total: 0, page: 1, limit: 20, totalPages: 0, hasNextPage: false, hasPreviousPage: false },
  { total: 40, page: 2, limit: 20, totalPages: 2, hasNextPage: false, hasPreviousPage: true },
  { total: 41, page: 2, limit: 20, totalPages: 3, hasNextPage: true, hasPreviousPage: true },
  { total: 10, page: 5, limit: 20, totalPages: 1, hasNextPage: false, hasPreviousPage: true },
  { total: 10, page: 1, limit: 0, totalPages: 0, hasNextPage: false, hasPreviousPage: false },
])('page $page of $total entries by $limit', meta => {
  expect(buildPaginationMeta(meta.total, meta.page, meta.limit)).toEqual(meta);
});
