/*
 * Checks the pure helpers of the library: the line for a copy's place, the suggestions, the search
 * by shelf and the initials on a cover. They need no server and no rendering, just small made-up
 * books.
 */
import { expect, test } from 'vitest';
import type { LibraryItem } from '@/client/endpoints/library';
import { findBooks } from './finder';
import { placeLine } from './place';
import { initialsOf, suggestBooks } from './suggestBooks';

/**
 * The id doubles as title and creation time, so one short string settles what a search finds and
 * how new a book is. The cast allows the remaining fields to be left out.
 */
const book = (id: string, more: Partial<LibraryItem> = {}) =>
  ({
    id,
    title: id,
    categoryId: null,
    category: null,
    gradeLevelIds: [],
    createdAt: id,
    ...more,
  }) as LibraryItem;

test.each([
  [{ section: 'Science', shelf: '4', row: '2' }, 'Science · Shelf 4 · Row 2'],
  [{ section: ' ', shelf: null, row: ' B ' }, 'Row B'],
  [{ section: '', shelf: ' ' }, null],
])('the place of a copy %j reads %s', (place, line) => {
  expect(placeLine(place, { shelf: 'Shelf', row: 'Row' })).toBe(line);
});

test('the newest books for the grade come before all others', () => {
  // Books 1 and 2 are for the grade. They lead as 2, 1, then 5 and 4 follow, and the limit of four
  // cuts off 3. Without a grade the order is by age alone, and 1 drops out.
  const titles = ['1', '2', '3', '4', '5'].map(id => book(id, { gradeLevelIds: id < '3' ? ['seven'] : [] }));
  const ids = (grade?: string) => suggestBooks(titles, grade).map(({ id }) => id);
  expect([ids('seven'), ids()]).toEqual([
    ['2', '1', '5', '4'],
    ['5', '4', '3', '2'],
  ]);
});

test('books stand shelf by shelf: first what the list does not know yet, last what is on no shelf', () => {
  const on = (id: string) => ({ categoryId: id, category: id });
  // The shelf "new" is missing from the list below and gets place -1, "young" 0, "old" 1 and the
  // loose book Infinity, which gives the order expected.
  const catalogue = [book('loose'), book('a', on('old')), book('Harry', on('new')), book('b', on('young'))];
  const shelves = ['young', 'old'].map(id => ({ id, name: id, titleCount: 1 }));
  const found = (typed: string, shelfId?: string) =>
    findBooks(catalogue, shelves, { typed, shelfId }).map(({ name }) => name);
  expect(found('')).toEqual(['new', 'young', 'old', 'Not on a shelf yet']);
  expect(found(' harry ')).toEqual(['new']);
  expect(found('harry', 'old')).toEqual([]);
});

// The dash holds no letter or digit and is skipped, Ethiopic has no capitals and stays as it is,
// and a title without any word falls back to "?".
test('a cover shows the first letters of words, in any script', () => {
  expect(['the Iliad', '— ፍቅር እስከ መቃብር', '…'].map(initialsOf)).toEqual(['TI', 'ፍእ', '?']);
});
