/*
 * Checks registerOf on small made-up runs: who stands in the register and in what order, who is
 * still open, and how taps on the device weigh against the marks that the school has.
 */
import { expect, test } from 'vitest';
import { registerOf } from './register';
import type { Rider } from './route';
import type { Leg, Mark, OpenRun } from './run';
import type { Taps } from './taps';

const near = { id: 'near', name: 'Near', pickupTime: '07:20' };
/**
 * The earlier time, although the riders below begin with a child from the other stop: the order
 * expected in the morning must come from sorting, not from the input.
 */
const far = { id: 'far', name: 'Far', pickupTime: '06:50' };
const rider = (id: string, stop: Rider['stop'], direction: Rider['direction'] = 'BOTH'): Rider => ({
  id,
  student: { id, fullName: id, studentNumber: id },
  stop,
  direction,
});
const riders = [
  rider('Abel', near),
  rider('Sara', far),
  rider('Liya', far, 'PICKUP_ONLY'),
  rider('Noah', near, 'DROP_ONLY'),
];
/**
 * The marks keep the order in which they are passed, and for a child marked twice the later one
 * counts.
 */
const runOf = (leg: Leg, ...marks: [string, Mark][]) =>
  ({ leg, boardings: marks.map(([id, event]) => ({ student: { id }, event })) }) as OpenRun;
const register = (...run: Parameters<typeof runOf>) => registerOf(runOf(...run), riders);
const names = (some: readonly Rider[]) => some.map(({ id }) => id);

test('a child who rides one way stands in the register of that way alone, stop by stop', () => {
  expect(register('MORNING').stops.map(names)).toEqual([['Sara', 'Liya'], ['Abel']]);
  expect(register('AFTERNOON').stops.map(names)).toEqual([['Abel', 'Noah'], ['Sara']]);
});

test('a child is accounted for by a last mark that says off or absent', () => {
  const { open, unlisted } = register(
    'MORNING',
    ['Abel', 'ABSENT'],
    ['Abel', 'BOARDED'],
    ['Sara', 'BOARDED'],
    ['Sara', 'ALIGHTED'],
    ['Liya', 'ABSENT'],
    ['Hana', 'BOARDED'],
  );
  expect(names(open)).toEqual(['Abel']);
  // She got on before somebody took her off the route.
  expect(unlisted).toBe(1);
});

test('a child who came running is on board, though the school has only heard that they were absent', () => {
  const run = runOf('AFTERNOON', ['Abel', 'ABSENT'], ['Noah', 'ALIGHTED'], ['Sara', 'BOARDED']);
  const taps: Taps = { Abel: { event: 'BOARDED' }, Sara: { event: 'ALIGHTED' }, Hana: { event: 'BOARDED' } };
  const { open, unlisted } = registerOf(run, riders, taps);
  // No tap here is recorded. Abel's puts him on board despite the school's ABSENT, while Sara's
  // ALIGHTED does not yet clear the school's BOARDED.
  expect(names(open)).toEqual(['Abel', 'Sara']);
  // Hana is on no list and has no mark at the school; her tap alone counts her.
  expect(unlisted).toBe(1);
});
