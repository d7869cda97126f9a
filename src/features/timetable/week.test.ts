/*
 * Checks which version and which day a timetable opens on. The cases go through the fallbacks in
 * turn, down to an empty list of versions and a week without days.
 */
import { describe, expect, test } from 'vitest';
import { dayToShow, versionToShow, type TimetableVersion } from './week';

const version = (id: string, status: string): TimetableVersion => ({ id, status, name: id, version: 1 });

test('a year opens on what the school follows, else on what is being prepared', () => {
  // The published version stands last, so picking by position would fail. The slices below then
  // drop it, and after it the draft, to reach the later fallbacks.
  const all = [version('old', 'ARCHIVED'), version('next', 'DRAFT'), version('now', 'PUBLISHED')];
  expect(versionToShow(all, '')?.id).toBe('now');
  expect(versionToShow(all, 'next')?.id).toBe('next');
  expect(versionToShow(all, 'of another year')?.id).toBe('now');
  expect(versionToShow(all.slice(0, 2), '')?.id).toBe('next');
  expect(versionToShow(all.slice(0, 1), '')?.id).toBe('old');
  expect(versionToShow([], '')).toBeUndefined();
});

describe('the day', () => {
  const week = (...days: number[]) => ({ days: days.map(dayOfWeek => ({ dayOfWeek, name: '' })) });
  // This date is a Wednesday, day 3, and the next a Sunday, which getDay calls 0 and the week
  // counts as 7.
  const wednesday = '2026-11-25';
  const sunday = '2026-11-29';
  test.each([
    ['today', week(1, 2, 3, 4, 5), undefined, wednesday, 3],
    ['the chosen one', week(1, 2, 3, 4, 5, 6), 6, wednesday, 6],
    ['today, where the chosen one is no school day', week(1, 2, 3, 4, 5), 6, wednesday, 3],
    ['the first one on a Sunday', week(1, 2, 3, 4, 5), undefined, sunday, 1],
    ['a Sunday on which there is school', week(6, 7), undefined, sunday, 7],
    ['Monday in a week without days', week(), undefined, wednesday, 1],
  ])('%s', (_, days, chosen, today, shown) => {
    expect(dayToShow(days, chosen, today)).toBe(shown);
  });
});
