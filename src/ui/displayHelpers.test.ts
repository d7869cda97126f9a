/*
 * Covers the small helpers with which screens show amounts, days, names and the current term. Most
 * of them are plain functions of their input, so the tables list input and text side by side.
 * `currentTerm` reads today's date by itself and therefore runs under fake timers, which the hook
 * puts back after each test together with the zone.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { localDate } from '@/device/clock';
import {
  clock,
  currentTerm,
  firstName,
  greeting,
  isNow,
  isZero,
  money,
  sentAt,
  shortDate,
} from '@/ui/displayHelpers';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

describe('amounts', () => {
  // Text is read up to the first character that is no figure, so "12.5 birr" counts as 12.5, while
  // "abc" is shown as it came. 1.005 is stored slightly below its written value and rounds down;
  // 0.125 is stored exactly and rounds up.
  it.each([
    [1234.5, 'ETB 1,234.50'],
    [-1234.5, '−ETB 1,234.50'],
    ['250', 'ETB 250.00'],
    [1234567.891, 'ETB 1,234,567.89'],
    ['12.5 birr', 'ETB 12.50'],
    ['abc', 'ETB abc'],
    [0.125, 'ETB 0.13'],
    [1.005, 'ETB 1.00'],
    ['-0.004', '−ETB 0.00'],
  ])('writes %s as %s', (amount, text) => expect(money(amount)).toBe(text));

  it('names another currency', () => expect(money(10, 'USD')).toBe('USD 10.00'));

  it('knows a zero from a missing amount', () => {
    expect(['0.00', '0', '-0', 0].map(isZero)).toEqual([true, true, true, true]);
    // What is missing or unreadable parses to NaN, which equals nothing, so it is not taken for a
    // zero.
    expect(['', 'abc', undefined, null, '0.01'].map(isZero)).toEqual([false, false, false, false, false]);
  });
});

describe('days and times', () => {
  it.each([
    ['Africa/Addis_Ababa', 'Mon 3 Mar'],
    ['America/New_York', 'Mon 3 Mar'],
    ['Pacific/Auckland', 'Mon 3 Mar'],
  ])('shows a date without a time as that very day in %s', (zone, text) => {
    vi.stubEnv('TZ', zone);
    expect(shortDate('2025-03-03', 'en')).toBe(text);
  });

  it('gives back what is no date', () => {
    expect(shortDate('soon', 'en')).toBe('soon');
    expect(sentAt('soon', 'en')).toBe('soon');
  });

  it('writes the day in every language of the app', () => {
    // Asks for the day number alone, whatever words the locale puts around it.
    for (const locale of ['am', 'om', 'ti']) expect(shortDate('2025-03-03', locale)).toContain('3');
  });

  it('shows the time of what was sent today and the day of anything older', () => {
    const now = new Date(2025, 2, 4, 0, 30);
    expect(sentAt(new Date(2025, 2, 4, 0, 5).toISOString(), 'en', now)).toBe('00:05');
    expect(sentAt(new Date(2025, 2, 3, 23, 50).toISOString(), 'en', now)).toBe('Mon 3 Mar');
  });

  it('greets by the hour', () => {
    const at = (hour: number, minute: number) => greeting(key => key, new Date(2025, 2, 3, hour, minute));
    expect([at(11, 59), at(12, 0), at(17, 59), at(18, 0)]).toEqual([
      'greeting.morning',
      'greeting.afternoon',
      'greeting.afternoon',
      'greeting.evening',
    ]);
  });

  it('counts the start of a lesson in and its end out', () => {
    const at = (hour: number, minute: number) => isNow('08:00', '08:40', new Date(2025, 2, 3, hour, minute));
    expect([at(7, 59), at(8, 0), at(8, 39), at(8, 40)]).toEqual([false, true, true, false]);
  });

  it('shortens times, names and moments', () => {
    expect(clock('08:30:00')).toBe('08:30');
    // Spaces in front are trimmed first; otherwise the split would begin with an empty piece.
    expect(firstName('  Almaz  Bekele ')).toBe('Almaz');
    expect(firstName(' ')).toBe('');
    expect(localDate(new Date(2025, 0, 5, 23, 59))).toBe('2025-01-05');
  });
});

it('opens the homes on the term that runs, else on the last to have started', () => {
  // Handed over out of order, and only one of the two carries times: `currentTerm` has to sort
  // them itself and compare the first ten characters.
  const second = { startsOn: '2026-02-02', endsOn: '2026-06-30' };
  const first = { startsOn: '2025-09-11T00:00:00Z', endsOn: '2026-01-20T00:00:00Z' };
  const on = (day: string) => {
    // Noon without a zone is local time, so today is the given day wherever the test runs.
    vi.useFakeTimers({ now: new Date(`${day}T12:00`) });
    return currentTerm([second, first]);
  };
  expect(on('2025-12-01')).toBe(first);
  expect(on('2026-01-20')).toBe(first);
  // Between the terms none holds the day, and the last to have started stays open.
  expect(on('2026-01-25')).toBe(first);
  expect(on('2026-06-30')).toBe(second);
  // Before any term has started, the earliest one is taken.
  expect(on('2025-08-01')).toBe(first);
  expect(currentTerm([])).toBeUndefined();
});
