/*
 * Pins down the wording that `@/ui/dates` gives to days, times and greetings. Where a local time
 * is expected, the moment is built from local parts, so the result does not hang on the zone of
 * the machine. Tests that need a certain zone or present set TZ or fake timers themselves, and the
 * hook after each test takes these away again. The clock difference set by `setClockBy` lies
 * outside that hook, so its test evens it out at its own end.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { localDate, setClockBy } from '@/device/clock';
import {
  clock,
  formatClock,
  formatDate,
  formatDateShort,
  formatDateTime,
  formatEthiopian,
  formatRelative,
  formatTimeOfDay,
  greeting,
  greetingInEnglish,
  isNow,
  sentAt,
  shortDate,
} from '@/ui/dates';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
  vi.unstubAllGlobals();
});

it('writes a dash where there is no date', () => {
  for (const write of [
    formatDate,
    formatDateShort,
    formatDateTime,
    formatTimeOfDay,
    formatEthiopian,
    formatRelative,
  ]) {
    // The arrow hands on the input alone; passed straight to `map`, a formatter would get the
    // index as its locale.
    expect([null, undefined, '', 'soon'].map(input => write(input))).toEqual(['—', '—', '—', '—']);
  }
});

it('writes day and time on the clock of the phone', () => {
  const moment = new Date(2025, 2, 3, 14, 5);
  expect(formatDate(moment)).toBe('3 March 2025');
  expect(formatDateShort(moment.toISOString())).toBe('3 Mar 2025');
  expect(formatDateTime(moment.getTime())).toBe('3 Mar 2025, 14:05');
  expect(formatTimeOfDay(moment)).toBe('14:05');
});

it('keeps a due date on its day west of Greenwich', () => {
  // Midnight UTC of 3 March is 19:00 on 2 March here, so a bare date read as a moment would show
  // the day before.
  vi.stubEnv('TZ', 'America/New_York');
  expect(formatDate('2025-03-03')).toBe('3 March 2025');
  expect(formatDateShort('2025-03-03')).toBe('3 Mar 2025');
  expect(formatEthiopian('2024-09-11')).toBe('Meskerem 1, 2017 E.C.');
});

it('writes Ethiopian dates by the day in UTC', () => {
  expect(formatEthiopian('2024-09-11', 'ethiopic')).toBe('መስከረም 1, 2017 E.C.');
  // One o'clock at +03:00 is 22:00 UTC on 10 September, the last day of the Ethiopian year 2016.
  expect(formatEthiopian('2024-09-11T01:00:00+03:00')).toBe('Pagume 5, 2016 E.C.');
});

const MINUTE = 60;
const DAY = 86_400;
// Halves round upwards: -1.5 gives -1 and "1 minute ago", while 1.5 gives "in 2 minutes". 364 days
// fall short of a year of 365, so they count as 364 / 30, about 12 months.
it.each([
  [-30, 'now'],
  [-1.5 * MINUTE, '1 minute ago'],
  [1.5 * MINUTE, 'in 2 minutes'],
  [-1.5 * DAY, 'yesterday'],
  [1.5 * DAY, 'in 2 days'],
  [-13 * DAY, '2 weeks ago'],
  [-364 * DAY, '12 months ago'],
  [-365 * DAY, 'last year'],
])('says %s seconds from now as "%s"', (seconds, words) => {
  vi.useFakeTimers({ now: new Date('2025-03-03T12:00:00Z') });
  expect(formatRelative(Date.now() + seconds * 1000)).toBe(words);
});

it('counts from the time at the school on a phone that is six hours off', () => {
  vi.useFakeTimers({ now: new Date('2025-03-03T06:00:00Z') });
  // The school says 12:00 while the phone says 06:00. By the phone alone, 11:00 would be five
  // hours ahead.
  setClockBy('Mon, 03 Mar 2025 12:00:00 GMT', Date.now());
  expect(formatRelative('2025-03-03T11:00:00Z')).toBe('1 hour ago');
  // A school time equal to the phone's brings the difference back to nothing for the tests that
  // follow.
  setClockBy('Mon, 03 Mar 2025 06:00:00 GMT', Date.now());
});

it('gives date and time on a phone without words for relative times', () => {
  // Leaves out `RelativeTimeFormat`, which sends `formatRelative` to its fallback.
  vi.stubGlobal('Intl', { DateTimeFormat: Intl.DateTimeFormat });
  expect(formatRelative(new Date(2025, 2, 3, 14, 5))).toBe('3 Mar 2025, 14:05');
});

it.each([
  ['07:30', '7:30 AM'],
  ['13:05:00', '1:05 PM'],
  ['00:15', '12:15 AM'],
  ['12:00', '12:00 PM'],
  ['noon', 'noon'],
  ['7', '7'],
])('writes %s on the 12-hour clock as %s', (time, text) => expect(formatClock(time)).toBe(text));

it('greets in English', () => {
  expect([11, 12, 16, 17].map(hour => greetingInEnglish(new Date(2025, 2, 3, hour)))).toEqual([
    'Good morning',
    'Good afternoon',
    'Good afternoon',
    'Good evening',
  ]);
});

it.each([
  ['Africa/Addis_Ababa', 'Mon 3 Mar'],
  ['America/New_York', 'Mon 3 Mar'],
  ['Pacific/Auckland', 'Mon 3 Mar'],
])('shows a date without a time as that very day in %s', (zone, text) => {
  vi.stubEnv('TZ', zone);
  // Midnight UTC written out stands for the day just as the bare date does, and must not slip to 2
  // March in New York.
  for (const midnight of ['', 'T00:00Z', 'T00:00:00.000Z']) {
    expect(shortDate(`2025-03-03${midnight}`, 'en')).toBe(text);
  }
});

it('gives back what is no date', () => {
  expect(shortDate('soon', 'en')).toBe('soon');
  expect(sentAt('soon', 'en')).toBe('soon');
});

it('writes the day in every language of the app', () => {
  for (const locale of ['am', 'om', 'ti']) expect(shortDate('2025-03-03', locale)).toContain('3');
});

it('shows the time of what was sent today and the day of anything older', () => {
  // Half past midnight: 23:50 is only 40 minutes back, yet it gets a day, since the calendar day
  // decides and not the hours gone by.
  const now = new Date(2025, 2, 4, 0, 30);
  expect(sentAt(new Date(2025, 2, 4, 0, 5).toISOString(), 'en', now)).toBe('00:05');
  expect(sentAt(new Date(2025, 2, 3, 23, 50).toISOString(), 'en', now)).toBe('Mon 3 Mar');
});

it('greets by the hour', () => {
  // The translator returns its key, so the choice of key is tested without any language.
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

it('shortens times and moments', () => {
  expect(clock('08:30:00')).toBe('08:30');
  expect(localDate(new Date(2025, 0, 5, 23, 59))).toBe('2025-01-05');
});
