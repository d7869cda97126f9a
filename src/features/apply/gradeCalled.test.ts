/*
 * Checks that gradeCalled ignores case and punctuation but does not accept a word that is just
 * part of a name.
 */
import { expect, it } from 'vitest';
import { gradeCalled } from './gradeCalled';

const seats = ['ኬጂ 1', 'መዋዕለ ሕፃናት', '1ኛ ክፍል', 'Grade 2'].map(name => ({
  gradeLevel: { id: name, name },
  capacity: 40,
  remaining: 4,
}));

it.each([
  ['1ኛ ክፍል', '1ኛ ክፍል'],
  ['GRADE-2', 'Grade 2'],
  ['ክፍል', undefined],
])('takes %s on a paper form for %s', (written, grade) =>
  expect(gradeCalled(written, seats)?.name).toBe(grade),
);
