/*
 * Pins down how a moment becomes a school's local reading, and how lesson times are then judged
 * against such a reading. The first group feeds fixed instants to `schoolClock`, twice with a
 * replaced `Intl`, to walk down its fallbacks from the given zone to the default zone to the
 * device. The later groups skip that conversion and build readings by hand with `at`, so their
 * results do not depend on the zone of the machine.
 */
import { afterEach, describe, expect, it, test, vi } from 'vitest';
import {
  clockMinutes,
  dayAgainstClock,
  lessonPhase,
  lessonProgress,
  minutesUntil,
  msToNextMinute,
  schoolClock,
} from './schoolClock';

/**
 * The weekday defaults to 5 because 2024-01-05 is a Friday; `dayAgainstClock` looks at `isoDay`
 * alone and never at `date`.
 */
const at = (hhmm: string, seconds = 0, isoDay = 5) => ({
  isoDay,
  minutes: clockMinutes(hhmm),
  seconds,
  hhmm,
  date: '2024-01-05',
});

describe('the reading', () => {
  // Addis Ababa is three hours ahead of UTC, so 21:30:15 on Monday is already 00:30:15 on Tuesday
  // there: day, date and hour must all roll over.
  const lateMonday = new Date('2024-01-01T21:30:15Z');
  const earlyTuesday = { isoDay: 2, minutes: 30, seconds: 15, hhmm: '00:30', date: '2024-01-02' };

  afterEach(() => vi.unstubAllGlobals());

  it.each(['Africa/Addis_Ababa', undefined, null, '', 'Mars/Olympus'])('in the zone %s', zone => {
    expect(schoolClock(zone, lateMonday)).toEqual(earlyTuesday);
  });

  test('in another zone', () => {
    expect(schoolClock('UTC', lateMonday)).toEqual({
      isoDay: 1,
      minutes: 21 * 60 + 30,
      seconds: 15,
      hhmm: '21:30',
      date: '2024-01-01',
    });
  });

  test('on an engine with no more than the date formatter, which calls midnight 24', async () => {
    const { DateTimeFormat } = Intl;
    class Midnight24 extends DateTimeFormat {
      formatToParts(date?: Date) {
        const parts = super.formatToParts(date);
        return parts.map(part =>
          part.type === 'hour' && part.value === '00' ? { ...part, value: '24' } : part,
        );
      }
    }
    // The stub must be in place before the import, and the module cache emptied, so that the
    // module is evaluated afresh under this `Intl`. Hour 24 has to wrap to 0, giving minute 30 and
    // not 1470.
    vi.stubGlobal('Intl', { DateTimeFormat: Midnight24 });
    vi.resetModules();
    const fresh = await import('./schoolClock');
    expect(fresh.schoolClock('Africa/Addis_Ababa', lateMonday)).toEqual(earlyTuesday);
  });

  test('from the phone itself where zones cannot be converted', async () => {
    vi.stubGlobal('Intl', undefined);
    vi.resetModules();
    const fresh = await import('./schoolClock');
    // Built from local parts, so the expected values hold in whatever zone the test runs. Sunday
    // is 0 for `getDay` and must come out as 7.
    const sundayNoon = new Date(2024, 0, 7, 12, 5, 9);
    expect(fresh.schoolClock('Africa/Addis_Ababa', sundayNoon)).toEqual({
      isoDay: 7,
      minutes: 12 * 60 + 5,
      seconds: 9,
      hhmm: '12:05',
      date: '2024-01-07',
    });
  });
});

describe('a lesson', () => {
  it.each([
    ['08:30', 510],
    ['08:30:59', 510],
    ['08:', 480],
    ['8', 480],
    ['ab:10', NaN],
    ['', NaN],
    [null, NaN],
  ])('the time %j is minute %d', (time, minutes) => {
    expect(clockMinutes(time)).toBe(minutes);
  });

  // The end is exclusive: 08:40 is already done. Without a start the lesson stays 'later', even
  // after its end.
  it.each([
    ['07:59', '08:00', 'later'],
    ['08:00', '08:00', 'now'],
    ['08:39', '08:00', 'now'],
    ['08:40', '08:00', 'done'],
    ['09:00', '', 'later'],
  ])('at %s, when it starts at "%s" and ends at 08:40, is %s', (now, startsAt, phase) => {
    expect(lessonPhase(startsAt, '08:40', at(now))).toBe(phase);
  });

  // 08:10:30 is 10.5 of 40 minutes, hence 0.2625. A lesson of no length gives 0 instead of a
  // division by zero.
  it.each([
    ['08:10', 30, '08:40', 0.2625],
    ['07:59', 59, '08:40', 0],
    ['09:00', 0, '08:40', 1],
    ['08:00', 0, '08:00', 0],
  ])('at %s and %i seconds, from 08:00 to %s, has run %d', (now, seconds, endsAt, progress) => {
    expect(lessonProgress('08:00', endsAt, at(now, seconds))).toBeCloseTo(progress, 10);
  });

  test('minutes until it starts', () => {
    expect(minutesUntil('08:30', at('08:10', 45))).toBe(20);
    expect(minutesUntil('08:30', at('08:45'))).toBe(0);
    expect(minutesUntil('', at('08:45'))).toBe(0);
  });
});

describe('the day', () => {
  const lesson = (startsAt: string, endsAt: string) => ({ startsAt, endsAt });
  const [ten, unplanned, eight, nine] = [
    lesson('10:00', '10:40'),
    lesson('', ''),
    lesson('08:00', '08:40'),
    lesson('09:00', '09:40'),
  ];
  const lessons = [ten, unplanned, eight, nine];
  const day = (now: string, isoDay = 5) => dayAgainstClock(lessons, times => times, at(now), isoDay);

  // `unplanned` sorts behind all timed lessons, so at 08:50 it does not hide `nine`; at 10:40 it
  // is the only one left that counts as 'later'.
  it.each([
    ['09:15', nine, ten],
    ['08:50', null, nine],
    ['10:40', null, unplanned],
  ])('at %s', (now, current, next) => {
    expect(day(now)).toMatchObject({ current, next });
  });

  test('another weekday is done or still to come, whatever the time', () => {
    expect(day('09:15', 3)).toMatchObject({ current: null, next: null });
    expect(day('09:15', 3).phaseOf(ten)).toBe('done');
    expect(day('09:15', 6).phaseOf(eight)).toBe('later');
  });
});

it.each([
  [0, 0, 60_050],
  [30, 0, 30_050],
  [59, 999, 51],
])('%i seconds and %i ms into the minute, the next one is %i ms away', (seconds, ms, expected) => {
  expect(msToNextMinute(new Date(2024, 0, 1, 8, 0, seconds, ms))).toBe(expected);
});
