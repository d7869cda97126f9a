/*
 * Checks the calendar from several sides: known pairs of dates, a walk through two centuries,
 * arithmetic across year ends, the current day in a zone, and texts written and read. The walk
 * tests the conversions against the month lengths, so an error in one is not hidden by the same
 * error in its inverse. The tests about today replace the clock and `Intl`, which are shared by
 * the whole process and are put back after each of them.
 */
import { afterEach, describe, expect, it, test, vi } from 'vitest';
import {
  type EthiopianDate,
  academicYearLabel,
  addEthiopianDays,
  addEthiopianMonths,
  compareEthiopianDates,
  ethiopianDaysBetween,
  ethiopianMonthLength,
  ethiopianToGregorian,
  ethiopianToJdn,
  ethiopianToday,
  ethiopianWeekday,
  formatEthiopianDate,
  gregorianToEthiopian,
  gregorianToJdn,
  jdnToEthiopian,
  jdnToGregorian,
  parseEthiopianDate,
  toZonedMidnightUtc,
} from './ethiopianCalendar';

/**
 * Takes the day first, as dates are written here, whereas `ethiopianToJdn` takes the year first.
 */
const date = (day: number, month: number, year: number): EthiopianDate => ({ year, month, day });
const newYear2017 = date(1, 1, 2017);

describe('conversion', () => {
  // The rows sit around new years because the leap day moves them: 2015 % 4 is 3, so 2015 has a
  // sixth day of Pagume and 2016 starts on 12 September, while 2017 starts on the 11th.
  it.each([
    ['2024-09-11', date(1, 1, 2017)],
    ['2023-09-11', date(6, 13, 2015)],
    ['2023-09-12', date(1, 1, 2016)],
    ['2024-09-10', date(5, 13, 2016)],
    ['2024-01-07', date(28, 4, 2016)],
    ['2024-02-29', date(21, 6, 2016)],
    ['2000-01-01', date(22, 4, 1992)],
    ['0008-08-27', date(1, 1, 1)],
  ])('%s', (gregorian, ethiopian) => {
    const midnight = new Date(`${gregorian}T00:00:00Z`);
    expect(gregorianToEthiopian(midnight)).toEqual(ethiopian);
    expect(ethiopianToGregorian(ethiopian)).toEqual(midnight);
  });

  test('every day from 1900 to 2100 comes back, follows the day before and has the right weekday', () => {
    const wrong: string[] = [];
    const end = Date.UTC(2101, 0, 1);
    // Only this first day comes from the conversion; later ones are predicted from the day before
    // by the month lengths.
    let expected = gregorianToEthiopian(new Date('1900-01-01'));
    for (let time = Date.UTC(1900, 0, 1); time < end; time += 86_400_000) {
      const day = new Date(time);
      const ethiopian = gregorianToEthiopian(day);
      const jdn = ethiopianToJdn(ethiopian.year, ethiopian.month, ethiopian.day);
      const gregorian = jdnToGregorian(jdn);
      // The comparison goes through the day count, where day 31 of month 1 equals day 1 of month
      // 2. The day is therefore compared on its own too.
      const good =
        compareEthiopianDates(ethiopian, expected) === 0 &&
        ethiopian.day === expected.day &&
        ethiopianToGregorian(ethiopian).getTime() === time &&
        gregorianToJdn(gregorian.year, gregorian.month, gregorian.day) === jdn &&
        gregorian.day === day.getUTCDate() &&
        ethiopianWeekday(ethiopian) === day.getUTCDay();
      if (!good) wrong.push(day.toISOString());

      // May briefly be a day or a month that does not exist; the two checks below carry it over,
      // the day first, since that can push the month to 14.
      expected = { ...ethiopian, day: ethiopian.day + 1 };
      if (expected.day > ethiopianMonthLength(expected.year, expected.month)) {
        expected = { year: expected.year, month: expected.month + 1, day: 1 };
      }
      if (expected.month > 13) expected = { year: expected.year + 1, month: 1, day: 1 };
    }
    expect(wrong).toEqual([]);
  });

  test('the calendar starts where its epoch says', () => {
    // Year 1 begins 365 days after the epoch: 1723856 + 365 = 1724221. The plain conversions also
    // accept the year 0, which `isValidEthiopianDate` refuses.
    expect(ethiopianToJdn(1, 1, 1)).toBe(1724221);
    expect(jdnToEthiopian(1723856)).toEqual(date(1, 1, 0));
  });

  test('what is no day is refused', () => {
    expect(() => ethiopianToGregorian(date(6, 13, 2016))).toThrow(
      new RangeError('Invalid Ethiopian date: 2016-13-6'),
    );
    expect(() => gregorianToEthiopian(new Date(NaN))).toThrow(
      new RangeError('Cannot convert an invalid Date'),
    );
    expect(() => ethiopianMonthLength(2016, 14)).toThrow(
      new RangeError('Ethiopian month must be 1-13, received 14'),
    );
  });
});

describe('arithmetic', () => {
  // A day is cut to the length of the new month: 30 Nehase plus one month is 5 Pagume 2016, and 15
  // Meskerem minus one is 6 Pagume 2015. Thirteen months make a whole year.
  it.each([
    [date(30, 12, 2016), 1, date(5, 13, 2016)],
    [date(6, 13, 2015), 1, date(6, 1, 2016)],
    [date(15, 1, 2016), -1, date(6, 13, 2015)],
    [date(15, 1, 2016), 13, date(15, 1, 2017)],
  ])('%o and %i months', (start, months, end) => {
    expect(addEthiopianMonths(start, months)).toEqual(end);
  });

  test('days', () => {
    expect(addEthiopianDays(date(6, 13, 2015), 1)).toEqual(date(1, 1, 2016));
    expect(addEthiopianDays(newYear2017, -1)).toEqual(date(5, 13, 2016));
    expect(ethiopianDaysBetween(date(6, 13, 2015), date(1, 1, 2016))).toBe(1);
    expect(compareEthiopianDates(date(1, 1, 2016), date(6, 13, 2015))).toBe(1);
    expect(compareEthiopianDates(date(6, 13, 2015), date(1, 1, 2016))).toBe(-1);
  });
});

describe('today', () => {
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  test('is the day on the wall in the zone', () => {
    // Half past nine in the evening in UTC is already the next day in the default zone, and that
    // day is a new year, so day, month and year all differ between the two zones.
    const lateEvening = new Date('2024-09-10T21:30:00Z');
    vi.useFakeTimers({ now: lateEvening });
    expect(toZonedMidnightUtc(lateEvening)).toEqual(new Date('2024-09-11T00:00:00Z'));
    expect(ethiopianToday()).toEqual(newYear2017);
    expect(ethiopianToday('UTC')).toEqual(date(5, 13, 2016));
    expect(() => ethiopianToday('Mars/Olympus')).toThrow(RangeError);
  });

  test('needs no more of the engine than its date formatter', async () => {
    // The module registry is reset after stubbing and before importing, so that the module's
    // top-level code runs again with the reduced `Intl`.
    vi.stubGlobal('Intl', { DateTimeFormat: Intl.DateTimeFormat });
    vi.resetModules();
    const fresh = await import('./ethiopianCalendar');
    expect(fresh.toZonedMidnightUtc(new Date('2024-09-10T21:30:00Z'))).toEqual(new Date('2024-09-11'));
  });
});

describe('texts', () => {
  it.each([
    [{ style: 'numeric' }, '01/01/2017'],
    [{ style: 'numeric', locale: 'am' }, '01/01/2017'],
    [{ style: 'short' }, '1 Mes 2017 E.C.'],
    [{ style: 'short', locale: 'am' }, '1 መስከ 2017 ዓ.ም.'],
    [{}, '1 Meskerem 2017 E.C.'],
    [{ locale: 'ti' }, '1 Meskerem 2017 E.C.'],
    [{ style: 'full' }, 'Wednesday, 1 Meskerem 2017 E.C.'],
    [{ style: 'full', locale: 'am' }, 'ረቡዕ, 1 መስከረም 2017 ዓ.ም.'],
    [{ withEra: false }, '1 Meskerem 2017'],
  ] as const)('%o writes %s', (format, text) => {
    expect(formatEthiopianDate(newYear2017, format)).toBe(text);
  });

  // Separators may be mixed, but the year needs four digits. 6-13-2016 has the right form and
  // still gives null, because Pagume has five days in 2016.
  it.each([
    [' 1/1/2017 ', date(1, 1, 2017)],
    ['6.13.2015', date(6, 13, 2015)],
    ['6-13-2016', null],
    ['1/2-2017', date(1, 2, 2017)],
    ['1/1/17', null],
    ['001/1/2017', null],
    ['31/1/2017', null],
    ['2017-01-01', null],
  ])('"%s" reads as %o', (text, expected) => {
    expect(parseEthiopianDate(text)).toEqual(expected);
  });

  test('the academic year', () => {
    expect(academicYearLabel(newYear2017)).toBe('2017 E.C. (2024/25 G.C.)');
    // The second year is 2000, which has to appear as "00" and not as "0".
    expect(academicYearLabel(date(1, 1, 1992))).toBe('1992 E.C. (1999/00 G.C.)');
  });
});
