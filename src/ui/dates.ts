/** Days, times and moments in words. */
import { ETHIOPIAN_MONTHS_AM, ETHIOPIAN_MONTHS_EN, gregorianToEthiopian } from '@/domain/calculations';
import { localDate, localTime, presentMoment } from '@/device/clock';
import { dateInLocale, platformLocale, readDay } from '@/ui/calendar';
import { NOTHING } from '@/ui/words';

const ENGLISH = 'en-GB';

export type DateInput = Date | string | number | null | undefined;

/**
 * Turns a missing, empty or unreadable input into undefined, so that callers need one check before
 * they write the dash. The number 0 is a valid moment, the start of 1970, and passes. Only text
 * goes through `readText`, because a day and a moment are read differently.
 */
function read(input: DateInput, readText: (text: string) => Date): Date | undefined {
  if (input === null || input === undefined || input === '') return undefined;
  const date = typeof input === 'string' ? readText(input) : new Date(input);
  return Number.isNaN(date.getTime()) ? undefined : date;
}
/**
 * For moments. `Date` takes a bare "2025-03-03" as midnight UTC, which is still 2 March on a clock
 * west of Greenwich; what shows a local day of the calendar goes through `dayOf` instead.
 */
const instantOf = (input: DateInput) => read(input, text => new Date(text));
const dayOf = (input: DateInput) => read(input, readDay);

/**
 * Tries the locale asked for, then English, and writes the dash only if neither gives a text.
 */
const dated = (date: Date, locale: string, fields: 'short' | 'long') =>
  dateInLocale(date, locale, fields) ?? dateInLocale(date, ENGLISH, fields) ?? NOTHING;

/** "3 March 2025" */
export function formatDate(input: DateInput, locale = ENGLISH): string {
  const date = dayOf(input);
  return date ? dated(date, locale, 'long') : NOTHING;
}

/** "3 Mar 2025" */
export function formatDateShort(input: DateInput, locale = ENGLISH): string {
  const date = dayOf(input);
  return date ? dated(date, locale, 'short') : NOTHING;
}

/** "3 Mar 2025, 14:05" */
export function formatDateTime(input: DateInput, locale = ENGLISH): string {
  const date = instantOf(input);
  return date ? `${dated(date, locale, 'short')}, ${localTime(date)}` : NOTHING;
}

/** "14:05" */
export function formatTimeOfDay(input: DateInput): string {
  const date = instantOf(input);
  return date ? localTime(date) : NOTHING;
}

/** Weekday, day and month: "Mon 3 Mar". */
export function shortDate(text: string, locale: string): string {
  const date = readDay(text);
  // Unreadable text comes back as it is, not as a dash, so the reader still sees what was sent.
  if (Number.isNaN(date.getTime())) return text;
  return dateInLocale(date, platformLocale(locale), 'weekday') ?? date.toDateString();
}

/** When something was sent: the time if that was today, else the day. */
export function sentAt(text: string, locale: string, moment = presentMoment()): string {
  const instant = new Date(text);
  if (Number.isNaN(instant.getTime())) return text;
  // Compares local calendar days, not hours: at 00:30 a message from 23:50 already shows its day.
  return localDate(instant) === localDate(moment) ? localTime(instant) : shortDate(text, locale);
}

/** "Meskerem 1, 2017 E.C." */
export function formatEthiopian(input: DateInput, script: 'latin' | 'ethiopic' = 'latin'): string {
  // The Ethiopian day is counted in UTC, and a bare date is read as midnight UTC, so "2024-09-11"
  // stays Meskerem 1 in every zone.
  const date = instantOf(input);
  if (!date) return NOTHING;
  const { year, month, day } = gregorianToEthiopian(date);
  const months = script === 'ethiopic' ? ETHIOPIAN_MONTHS_AM : ETHIOPIAN_MONTHS_EN;
  // Months count from 1 and the lists from 0.
  return `${months[month - 1] ?? ''} ${day}, ${year} E.C.`;
}

/**
 * Lengths in seconds, with a month of 30 days and a year of 365. The order must stay from longest
 * to shortest, because `formatRelative` takes the first that fits.
 */
const UNITS = [
  ['year', 31_536_000],
  ['month', 2_592_000],
  ['week', 604_800],
  ['day', 86_400],
  ['hour', 3600],
  ['minute', 60],
] as const;

/** "yesterday", "in 2 hours"; the date and time where the platform has no words for it. */
export function formatRelative(input: DateInput, locale = ENGLISH): string {
  const date = instantOf(input);
  if (!date) return NOTHING;
  // An engine may lack the formatter altogether or lack this locale; an empty list of supported
  // locales covers the second case.
  if (!Intl.RelativeTimeFormat?.supportedLocalesOf(locale).length) return formatDateTime(date, locale);
  // With `auto`, -1 day reads "yesterday" and 0 seconds reads "now", where plain numbers would
  // stand otherwise.
  const words = new Intl.RelativeTimeFormat(locale, { numeric: 'auto' });
  // Negative for the past. `presentMoment` rather than `Date.now()` keeps the count right on a
  // phone whose clock is off.
  const seconds = Math.round((date.getTime() - presentMoment().getTime()) / 1000);
  // Below 60 seconds either way no unit fits, and the answer is "now". For -90 seconds it is the
  // minute: -90 / 60 = -1.5, rounded to -1.
  const unit = UNITS.find(([, length]) => length <= Math.abs(seconds));
  return unit ? words.format(Math.round(seconds / unit[1]), unit[0]) : words.format(0, 'second');
}

/** "08:30:00" as "08:30". */
export const clock = (time: string) => time.slice(0, 5);

/** "13:05" as "1:05 PM", in English only: the Ethiopian clock counts the halves of the day otherwise. */
export function formatClock(time: string): string {
  const [hours = '', minutes] = time.split(':');
  const hour = Number(hours);
  // Text without a colon or with no number before it is returned untouched; seconds, if there are
  // any, are dropped below.
  if (Number.isNaN(hour) || minutes === undefined) return time;
  // The remainder is 0 at midnight and at noon, and both read 12: "00:15" is "12:15 AM", "13:05"
  // is "1:05 PM".
  return `${hour % 12 || 12}:${minutes} ${hour < 12 ? 'AM' : 'PM'}`;
}

/** Whether a moment lies between two times of day; the end itself is past. */
export function isNow(start: string, end: string, moment = presentMoment()): boolean {
  // Minutes since midnight: "08:40" is 520. Seconds are ignored, and a part that is missing or no
  // number counts as 0.
  const minutes = (time: string) => {
    const [hour, minute] = time.split(':').map(Number);
    return (hour || 0) * 60 + (minute || 0);
  };
  const now = moment.getHours() * 60 + moment.getMinutes();
  // Leaving out the end lets lessons that touch follow each other without both being now. Start
  // and end must lie on the same day; with an end before the start no moment fits.
  return now >= minutes(start) && now < minutes(end);
}

export function greeting(t: (key: string) => string, moment = presentMoment()): string {
  const hour = moment.getHours();
  return t(hour < 12 ? 'greeting.morning' : hour < 18 ? 'greeting.afternoon' : 'greeting.evening');
}

/** The fixed English greeting; the homes greet in the interface language, with `greeting`. */
export function greetingInEnglish(moment = presentMoment()): string {
  const hour = moment.getHours();
  // Evening begins at 17 here, an hour earlier than in `greeting`.
  return hour < 12 ? 'Good morning' : hour < 17 ? 'Good afternoon' : 'Good evening';
}
