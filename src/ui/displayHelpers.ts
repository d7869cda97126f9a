import { localDate, localTime } from '@/device/clock';
import { dateInLocale, platformLocale, readDay } from '@/ui/calendar';
import { grouped } from '@/ui/numbers';

type Translate = (key: string) => string;

/** An amount as money: "ETB 1,234.50", a negative one with its sign before the currency. */
export function money(amount: number | string, currency = 'ETB'): string {
  const value = typeof amount === 'number' ? amount : Number.parseFloat(amount);
  if (!Number.isFinite(value)) return `${currency} ${amount}`;
  return `${value < 0 ? '−' : ''}${currency} ${grouped(Math.abs(value), 2)}`;
}

export const isZero = (amount: number | string | null | undefined) => Number.parseFloat(String(amount)) === 0;

/** "08:30:00" as "08:30". */
export const clock = (time: string) => time.slice(0, 5);

export function greeting(t: Translate, moment = new Date()): string {
  const hour = moment.getHours();
  return t(hour < 12 ? 'greeting.morning' : hour < 18 ? 'greeting.afternoon' : 'greeting.evening');
}

/** Weekday, day and month: "Mon 3 Mar". */
export function shortDate(text: string, locale: string): string {
  const date = readDay(text);
  if (Number.isNaN(date.getTime())) return text;
  return dateInLocale(date, platformLocale(locale), 'weekday') ?? date.toDateString();
}

/** Whether a moment lies between two times of day; the end itself is past. */
export function isNow(start: string, end: string, moment = new Date()): boolean {
  const minutes = (time: string) => {
    const [hour, minute] = time.split(':').map(Number);
    return (hour || 0) * 60 + (minute || 0);
  };
  const now = moment.getHours() * 60 + moment.getMinutes();
  return now >= minutes(start) && now < minutes(end);
}

export const firstName = (fullName: string) => fullName.trim().split(/\s+/)[0] ?? '';

/**
 * The term the homes and results open on: the one that holds today, else the one that started last, else
 * the first to come. Office screens look ahead instead, with `currentTerm` of the lists.
 */
export function currentTerm<T extends { startsOn: string; endsOn: string }>(
  terms: readonly T[] | null | undefined,
): T | undefined {
  const today = localDate();
  const inOrder = [...(terms ?? [])].sort((a, b) =>
    a.startsOn < b.startsOn ? -1 : a.startsOn > b.startsOn ? 1 : 0,
  );
  const started = inOrder.filter(term => term.startsOn.slice(0, 10) <= today);
  return started.find(term => term.endsOn.slice(0, 10) >= today) ?? started.at(-1) ?? inOrder[0];
}

/** When something was sent: the time if that was today, else the day. */
export function sentAt(text: string, locale: string, moment = new Date()): string {
  const instant = new Date(text);
  if (Number.isNaN(instant.getTime())) return text;
  return localDate(instant) === localDate(moment) ? localTime(instant) : shortDate(text, locale);
}
