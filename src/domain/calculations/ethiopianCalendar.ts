import { DEFAULT_SCHOOL_TIMEZONE, twoDigits, wallClockIn } from '../timeZone';

/**
 * Twelve months of 30 days and Pagume, the thirteenth, of 5 days, or 6 in a leap year. Both calendars meet
 * in the Julian Day Number (JDN), a plain count of days.
 */
export interface EthiopianDate {
  year: number;
  month: number;
  day: number;
}

export interface EthiopianDateFormat {
  style?: 'numeric' | 'short' | 'long' | 'full';
  /** "am" writes Amharic; every other language English. */
  locale?: string;
  withEra?: boolean;
}

/** The JDN of 1 Meskerem of the year 0. */
const EPOCH = 1723856;
const FOUR_YEARS = 1461;

export const ETHIOPIAN_MONTHS_EN: readonly string[] = [
  'Meskerem',
  'Tikimt',
  'Hidar',
  'Tahsas',
  'Tir',
  'Yekatit',
  'Megabit',
  'Miazia',
  'Ginbot',
  'Sene',
  'Hamle',
  'Nehase',
  'Pagume',
];

export const ETHIOPIAN_MONTHS_AM: readonly string[] = [
  'መስከረም',
  'ጥቅምት',
  'ኅዳር',
  'ታኅሣሥ',
  'ጥር',
  'የካቲት',
  'መጋቢት',
  'ሚያዝያ',
  'ግንቦት',
  'ሰኔ',
  'ሐምሌ',
  'ነሐሴ',
  'ጳጉሜን',
];

/** From Sunday, as `ethiopianWeekday` counts. */
export const ETHIOPIAN_WEEKDAYS_EN: readonly string[] = [
  'Sunday',
  'Monday',
  'Tuesday',
  'Wednesday',
  'Thursday',
  'Friday',
  'Saturday',
];

export const ETHIOPIAN_WEEKDAYS_AM: readonly string[] = ['እሑድ', 'ሰኞ', 'ማክሰኞ', 'ረቡዕ', 'ሐሙስ', 'ዓርብ', 'ቅዳሜ'];

export const isEthiopianLeapYear = (year: number) => year % 4 === 3;

export const ethiopianYearLength = (year: number) => (isEthiopianLeapYear(year) ? 366 : 365);

export function ethiopianMonthLength(year: number, month: number): number {
  if (!(month >= 1 && month <= 13)) {
    throw new RangeError(`Ethiopian month must be 1-13, received ${month}`);
  }
  if (month < 13) return 30;
  return isEthiopianLeapYear(year) ? 6 : 5;
}

export const isValidEthiopianDate = ({ year, month, day }: EthiopianDate) =>
  [year, month, day].every(Number.isInteger) &&
  year >= 1 &&
  month >= 1 &&
  month <= 13 &&
  day >= 1 &&
  day <= ethiopianMonthLength(year, month);

export function gregorianToJdn(year: number, month: number, day: number): number {
  // Counting the year from March puts the leap day at its end.
  const beforeMarch = Math.floor((14 - month) / 12);
  const y = year + 4800 - beforeMarch;
  const m = month + 12 * beforeMarch - 3;
  const leapDays = Math.floor(y / 4) - Math.floor(y / 100) + Math.floor(y / 400);
  return day + Math.floor((153 * m + 2) / 5) + 365 * y + leapDays - 32045;
}

export function jdnToGregorian(jdn: number): { year: number; month: number; day: number } {
  const days = jdn + 32044;
  const century = Math.floor((4 * days + 3) / 146097);
  const inCentury = days - Math.floor((146097 * century) / 4);
  const yearInCentury = Math.floor((4 * inCentury + 3) / 1461);
  const inYear = inCentury - Math.floor((1461 * yearInCentury) / 4);
  const m = Math.floor((5 * inYear + 2) / 153);
  const afterDecember = Math.floor(m / 10);
  return {
    year: 100 * century + yearInCentury - 4800 + afterDecember,
    month: m + 3 - 12 * afterDecember,
    day: inYear - Math.floor((153 * m + 2) / 5) + 1,
  };
}

export const ethiopianToJdn = (year: number, month: number, day: number) =>
  EPOCH + 365 * year + Math.floor(year / 4) + 30 * (month - 1) + day - 1;

export function jdnToEthiopian(jdn: number): EthiopianDate {
  const days = jdn - EPOCH;
  const inCycle = days % FOUR_YEARS;
  // The cycle's last day, 6 Pagume, would otherwise open a fifth year.
  const leapDay = Math.floor(inCycle / (FOUR_YEARS - 1));
  const inYear = (inCycle % 365) + 365 * leapDay;
  return {
    year: 4 * Math.floor(days / FOUR_YEARS) + Math.floor(inCycle / 365) - leapDay,
    month: Math.floor(inYear / 30) + 1,
    day: (inYear % 30) + 1,
  };
}

/** 00:00 UTC of a Gregorian day. `Date.UTC` would read the year 8 as 1908. */
function utcMidnight(year: number, month: number, day: number): Date {
  const midnight = new Date(0);
  midnight.setUTCFullYear(year, month - 1, day);
  return midnight;
}

/** The day that an instant falls on in UTC. */
export function gregorianToEthiopian(instant: Date): EthiopianDate {
  if (Number.isNaN(instant.getTime())) throw new RangeError('Cannot convert an invalid Date');
  return jdnToEthiopian(
    gregorianToJdn(instant.getUTCFullYear(), instant.getUTCMonth() + 1, instant.getUTCDate()),
  );
}

/** 00:00 UTC of the same day. */
export function ethiopianToGregorian(date: EthiopianDate): Date {
  const { year, month, day } = date;
  if (!isValidEthiopianDate(date)) throw new RangeError(`Invalid Ethiopian date: ${year}-${month}-${day}`);
  const gregorian = jdnToGregorian(ethiopianToJdn(year, month, day));
  return utcMidnight(gregorian.year, gregorian.month, gregorian.day);
}

const jdnOf = ({ year, month, day }: EthiopianDate) => ethiopianToJdn(year, month, day);

/** 0 (Sunday) to 6 (Saturday). */
export const ethiopianWeekday = (date: EthiopianDate) => (jdnOf(date) + 1) % 7;

export const ethiopianDayOfYear = ({ month, day }: EthiopianDate) => (month - 1) * 30 + day;

export const addEthiopianDays = (date: EthiopianDate, days: number) => jdnToEthiopian(jdnOf(date) + days);

/** Pagume counts as a month of its own. A day that the new month lacks becomes its last day. */
export function addEthiopianMonths(date: EthiopianDate, months: number): EthiopianDate {
  const count = date.year * 13 + (date.month - 1) + months;
  const year = Math.floor(count / 13);
  const month = (count % 13) + 1;
  return { year, month, day: Math.min(date.day, ethiopianMonthLength(year, month)) };
}

/** Positive when the second date is the later one. */
export const ethiopianDaysBetween = (first: EthiopianDate, second: EthiopianDate) =>
  jdnOf(second) - jdnOf(first);

/** For sorting: 1 when the first date is the later one, -1 when it is the earlier, 0 on the same day. */
export const compareEthiopianDates = (first: EthiopianDate, second: EthiopianDate) =>
  Math.sign(ethiopianDaysBetween(second, first));

/** 00:00 UTC of the calendar day that an instant falls on in a time zone. */
export function toZonedMidnightUtc(instant: Date, timeZone = DEFAULT_SCHOOL_TIMEZONE): Date {
  const { year, month, day } = wallClockIn(timeZone, instant);
  return utcMidnight(Number(year), Number(month), Number(day));
}

export const ethiopianToday = (timeZone = DEFAULT_SCHOOL_TIMEZONE) =>
  gregorianToEthiopian(toZonedMidnightUtc(new Date(), timeZone));

export function formatEthiopianDate(
  date: EthiopianDate,
  { style = 'long', locale = 'en', withEra = true }: EthiopianDateFormat = {},
): string {
  const { year, month, day } = date;
  if (style === 'numeric') return `${twoDigits(day)}/${twoDigits(month)}/${year}`;

  const amharic = locale === 'am';
  const monthName = (amharic ? ETHIOPIAN_MONTHS_AM : ETHIOPIAN_MONTHS_EN)[month - 1] ?? String(month);
  const weekday = (amharic ? ETHIOPIAN_WEEKDAYS_AM : ETHIOPIAN_WEEKDAYS_EN)[ethiopianWeekday(date)];

  let text = `${day} ${style === 'short' ? monthName.slice(0, 3) : monthName} ${year}`;
  if (style === 'full') text = `${weekday}, ${text}`;
  return withEra ? `${text} ${amharic ? 'ዓ.ም.' : 'E.C.'}` : text;
}

/** Reads a typed date, day first; null when it is not a day of the calendar. */
export function parseEthiopianDate(text: string): EthiopianDate | null {
  const match = /^(\d{1,2})[/.-](\d{1,2})[/.-](\d{4})$/.exec(text.trim());
  if (!match) return null;
  const date = { day: Number(match[1]), month: Number(match[2]), year: Number(match[3]) };
  return isValidEthiopianDate(date) ? date : null;
}

/** "2017 E.C. (2024/25 G.C.)" */
export function academicYearLabel({ year }: Pick<EthiopianDate, 'year'>): string {
  const start = ethiopianToGregorian({ year, month: 1, day: 1 }).getUTCFullYear();
  return `${year} E.C. (${start}/${twoDigits((start + 1) % 100)} G.C.)`;
}
