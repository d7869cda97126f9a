/*
 * Checks that days and times survive the way to UTC and back in several time zones, and that dates
 * are written as the app wants them in each language. The zone is set through the TZ variable,
 * which Node follows while it runs, and is restored after each test.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { localDate, localTime } from '@/device/clock';
import { dateInLocale, dayIn, instantAt } from '@/ui/calendar';

afterEach(() => {
  vi.unstubAllEnvs();
});

// Addis Ababa is three hours ahead, so 01:30 there is still the day before in UTC. An empty time
// counts as 17:00, and a lone "8" as 08:00.
it.each([
  ['Africa/Addis_Ababa', '2026-03-03', '08:00', '2026-03-03T05:00:00.000Z'],
  ['Africa/Addis_Ababa', '2026-03-03', '01:30', '2026-03-02T22:30:00.000Z'],
  ['America/New_York', '2026-03-03', '23:30', '2026-03-04T04:30:00.000Z'],
  ['UTC', '2026-03-03', '', '2026-03-03T17:00:00.000Z'],
  ['UTC', '2026-03-03', '8', '2026-03-03T08:00:00.000Z'],
])('in %s, %s at %s goes out in UTC and reads the same again', (zone, day, time, instant) => {
  vi.stubEnv('TZ', zone);
  expect(instantAt(day, time)).toBe(instant);
  expect(localDate(new Date(instant))).toBe(day);
  // Only a time written in full can read the same again; "" and "8" come back filled up.
  if (time.length === 5) expect(localTime(new Date(instant))).toBe(time);
});

it('reads the day a text begins with on the phone’s own calendar', () => {
  vi.stubEnv('TZ', 'America/New_York');
  expect(localDate(dayIn('2025-03-07'))).toBe('2025-03-07');
  expect(localDate(dayIn('2025-03-07T00:00:00.000Z'))).toBe('2025-03-07');
  expect(localDate(dayIn('2025'))).toBe('2025-01-01');
});

it('follows the phone into another time zone', () => {
  const noon = new Date('2025-03-07T12:00:00Z');
  vi.stubEnv('TZ', 'UTC');
  expect(dateInLocale(noon, 'en-GB', 'time')).toBe('12:00');
  // The second call has the same language and field, so it gets the kept formatter and must still
  // give the new zone's hour.
  vi.stubEnv('TZ', 'Africa/Addis_Ababa');
  expect(dateInLocale(noon, 'en-GB', 'time')).toBe('15:00');
});

it.each(['am', 'ti', 'om'])(
  'writes the hour in "%s" so that nobody reads it by the Ethiopian clock',
  locale => {
    const due = new Date(2026, 2, 2, 17);
    expect(dateInLocale(due, locale, 'time')).toBe('17:00');
    expect(dateInLocale(due, locale, 'moment')).toMatch(/ 17:00$/);
  },
);

it.each([
  ['om', 'Kib 24 Nov', 'Nov', '24 Nov 2026', '24 Nov 2026', '24 Nov, 09:05'],
  ['ti', 'ሰሉ 24 ኖቬም', 'ኖቬም', '24 ኖቬም 2026', '24 ኖቬም 2026', '24 ኖቬም, 09:05'],
])('names no month in "%s" as the Ethiopian calendar does', (locale, ...written) => {
  // Months count from 0, so 10 is November.
  const due = new Date(2026, 10, 24, 9, 5);
  const fields = ['weekday', 'month', 'short', 'long', 'moment'] as const;
  expect(fields.map(each => dateInLocale(due, locale, each))).toEqual(written);
});

it('leaves a language that the platform cannot write to the caller', () => {
  expect(dateInLocale(new Date(), 'no such language', 'short')).toBeUndefined();
});
