/*
 * Moves chapters and materials in a small syllabus and compares the whole order that comes out,
 * flattened to one line of text.
 */
import { expect, test } from 'vitest';
import type { Syllabus } from '@/client/endpoints/learning';
import { withChapterMoved, withMaterialMoved } from './order';

/**
 * The book stands between the two materials of waves, and film is last though its chapter is
 * first, so the grouping shows in the result.
 */
const content = {
  units: ['forces', 'waves', 'light'].map(id => ({ id })),
  resources: [
    ['slides', 'waves'],
    ['book', null],
    ['notes', 'waves'],
    ['papers', null],
    ['film', 'forces'],
  ].map(([id, unitId]) => ({ id, unitId })),
} as Pick<Syllabus, 'units' | 'resources'>;

/**
 * A unitId of null is printed as “all”.
 */
const written = ({ units, resources }: ReturnType<typeof withChapterMoved>) =>
  `${units.join(' ')} | ${resources.map(({ id, unitId }) => `${id}:${unitId ?? 'all'}`).join(' ')}`;

test('a move sends the whole order, the materials for the whole subject first', () => {
  expect(written(withChapterMoved(content, 'waves', -1))).toBe(
    'waves forces light | book:all papers:all slides:waves notes:waves film:forces',
  );
  expect(written(withChapterMoved(content, 'waves', 1))).toBe(
    'forces light waves | book:all papers:all film:forces slides:waves notes:waves',
  );
  // Neighbours count within the group: notes passes slides, although book lies between them in the
  // list.
  expect(written(withMaterialMoved(content, 'notes', -1))).toBe(
    'forces waves light | book:all papers:all film:forces notes:waves slides:waves',
  );
  expect(written(withMaterialMoved(content, 'book', 1))).toBe(
    'forces waves light | papers:all book:all film:forces slides:waves notes:waves',
  );
});
