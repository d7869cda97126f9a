/*
 * Checks that subjects sharing a name merge into one group, that grades follow their sequence, and
 * that groups come out by name, from unsorted input.
 */
import { expect, it } from 'vitest';
import { byName, groupLabel } from './byName';

it('puts the subjects of one name together, from the first grade to the last', () => {
  const subject = (name: string, sequence: number) => ({
    id: `${name} ${sequence}`,
    name,
    gradeLevel: { name: `Grade ${sequence}`, sequence },
  });
  const groups = byName([subject('Physics', 11), subject('Biology', 10), subject('Physics', 9)]);
  expect(groups.map(groupLabel)).toEqual(['Biology · Grade 10', 'Physics · Grade 9 – Grade 11']);
});
