/*
 * Checks that daysFrom starts at today and sorts each day's periods.
 */
import { expect, test } from 'vitest';
import { daysFrom, type WeekSlot } from './childWeek';

const slot = (dayOfWeek: number, sequence: number) =>
  ({ id: `${dayOfWeek}.${sequence}`, dayOfWeek, period: { sequence } }) as WeekSlot;
/**
 * Days and periods are both out of order, so neither sort can be missing unnoticed.
 */
const WEEK = [5, 3, 1, 4, 2].flatMap(day => [slot(day, 2), slot(day, 1)]);

test.each([
  ['a Thursday', 4, [4, 5, 1, 2, 3]],
  ['a Sunday', 7, [1, 2, 3, 4, 5]],
  ['a Saturday', 6, [1, 2, 3, 4, 5]],
])('on %s the week begins with the next day at school', (_, today, expected) => {
  // From Saturday, Monday is (1 - 6 + 7) % 7 = 2 days off.
  const days = daysFrom(WEEK, today);
  expect(days.map(({ day }) => day)).toEqual(expected);
  expect(days[0].slots.map(({ period }) => period.sequence)).toEqual([1, 2]);
});
