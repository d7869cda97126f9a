/*
 * Checks titleFrom and isReady; in the table each row lays one telling change over a filled draft
 * and expects the verdict for a draft without a file.
 */
import { expect, test } from 'vitest';
import { isReady, titleFrom, type MaterialDraft } from './materialDraft';

test('a file gives its name without the signs that stand in for spaces', () => {
  expect(titleFrom('chapter_1--notes.pptx')).toBe('chapter 1 notes');
  // Only a dot with two to five letters or digits right up to the end is cut off, so “. Forces”
  // stays.
  expect(titleFrom('Unit 3. Forces')).toBe('Unit 3. Forces');
  expect(titleFrom('_paper-2016.PDF')).toBe('paper 2016');
});

test.each([
  ['a web address', { kind: 'LINK', address: ' HTTPS://books.example/a ' }, true],
  ['an address without a dot', { kind: 'LINK', address: 'https://books' }, false],
  ['one that could run a script', { kind: 'VIDEO', address: 'javascript:alert(1.5)' }, false],
  ['a note of spaces', { kind: 'TEXT', note: ' \n ' }, false],
  ['a document without its file', { kind: 'FILE' }, false],
  ['a nameless note', { kind: 'TEXT', title: ' ', note: 'Read this' }, false],
] satisfies [string, Partial<MaterialDraft>, boolean][])('%s can be saved: %3$s', (_, typed, ready) => {
  // The title is filled in, so a refusal comes from what the row lays over it; the kind comes from
  // the row as well.
  const draft = { title: 'Forces', description: '', address: '', note: '', unitId: null, isPublished: true };
  expect(isReady({ ...draft, ...typed }, false)).toBe(ready);
});
