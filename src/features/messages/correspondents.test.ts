/*
 * Checks who is offered as a recipient and how adding one changes those already chosen.
 */
import { expect, test } from 'vitest';
import { offered, withRecipient, type Correspondent } from './correspondents';

/**
 * The cast lets a test pass a group that GROUPS does not know, such as ALUMNI.
 */
const person = (userId: string, group: string) =>
  ({ userId, name: userId, role: '', group }) as Correspondent;
const ids = (people: readonly Correspondent[]) => people.map(({ userId }) => userId);

// Of 30 staff, s0 is chosen, which leaves 29 to be cut to 25 from s1 on. FAMILY disappears because
// its one member is chosen, matched by userId and not by object.
test('offers 25 of each group in their order, without the chosen ones and unknown groups', () => {
  const staff = Array.from({ length: 30 }, (_, index) => person(`s${index}`, 'STAFF'));
  const all = [person('f', 'FAMILY'), ...staff, person('d', 'DEPARTMENT'), person('x', 'ALUMNI')];
  const groups = offered(all, [staff[0], person('f', 'FAMILY')]);
  expect(groups.map(({ heading, people }) => [heading, people.length])).toEqual([
    ['messages.department', 1],
    ['messages.staff', 25],
  ]);
  expect(ids(groups[1].people)[0]).toBe('s1');
});

// The person added last wins: a classmate replaces the staff, and a staff member replaces the
// classmate.
test('a classmate is written to alone', () => {
  const [a, b] = [person('a', 'STAFF'), person('b', 'STAFF')];
  const [c, d] = [person('c', 'CLASSMATE'), person('d', 'CLASSMATE')];
  expect(ids(withRecipient([a], b))).toEqual(['a', 'b']);
  expect(ids(withRecipient([a, b], c))).toEqual(['c']);
  expect(ids(withRecipient([c], d))).toEqual(['d']);
  expect(ids(withRecipient([c], a))).toEqual(['a']);
});
