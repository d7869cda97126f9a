/*
 * Checks who lands in which section by writing each plan as one short text: commas join the pupils
 * of a section, and a space parts the sections. An empty section therefore leaves an empty
 * stretch, as in ' 1,2'.
 */
import { expect, it } from 'vitest';
import { planPlacement } from './sectionPlacement';

const pupils = (count: number, genders: (string | undefined)[] = []) =>
  Array.from({ length: count }, (_, index) => ({ id: `${index + 1}`, student: { gender: genders[index] } }));
const section = (id: string, capacity: number, enrolledCount: number) => ({ id, capacity, enrolledCount });

/**
 * Gender balance is switched on here to show that filling ignores it.
 */
const FILL = { strategy: 'FILL', balanceGender: true };
const SPREAD = { strategy: 'SPREAD', balanceGender: false };
const BALANCED = { strategy: 'SPREAD', balanceGender: true };
const mixed = ['FEMALE', 'MALE', 'FEMALE', 'MALE'];
const twins = [section('A', 30, 20), section('B', 30, 20)];

// In 'evens sizes out', B grows from 25 to 28 with the first three pupils; both sections then have
// 28 pupils and two places, and the tie goes to A, which is listed first.
it.each([
  ['fills in order', pupils(10), [section('A', 30, 28), section('B', 30, 25)], FILL, '1,2 3,4,5,6,7'],
  [
    'fills without regard to gender',
    pupils(4, mixed),
    [section('A', 3, 0), section('B', 3, 0)],
    FILL,
    '1,2,3 4',
  ],
  ['evens sizes out', pupils(4), [section('A', 30, 28), section('B', 30, 25)], SPREAD, '4 1,2,3'],
  ['prefers more room', pupils(3), [section('A', 25, 20), section('B', 30, 20)], SPREAD, '2 1,3'],
  ['mixes girls and boys', pupils(4, mixed), twins, BALANCED, '1,2 3,4'],
  ['keeps the order otherwise', pupils(4, mixed), twins, SPREAD, '1,3 2,4'],
  ['places others last', pupils(3, [undefined, 'MALE', 'FEMALE']), [section('A', 2, 0)], BALANCED, '3,2'],
  ['leaves a full section alone', pupils(3), [section('A', 20, 25), section('B', 2, 0)], SPREAD, ' 1,2'],
  ['has nobody to place', [], twins, SPREAD, ' '],
])('%s', (_, candidates, sections, options, expected) => {
  const plan = planPlacement(candidates, sections, options);
  expect([...plan.keys()]).toEqual(sections.map(({ id }) => id));
  expect([...plan.values()].map(ids => ids.join()).join(' ')).toBe(expected);
});

// A plain object would list such integer-like keys in ascending order; a `Map` keeps the order of
// insertion.
it('keeps the order of sections whose ids are numbers', () => {
  expect([...planPlacement([], [section('2', 1, 0), section('1', 1, 0)], FILL).keys()]).toEqual(['2', '1']);
});
