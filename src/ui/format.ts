import { ETHIOPIAN_MONTHS_AM, ETHIOPIAN_MONTHS_EN, gregorianToEthiopian } from '@/domain/calculations';
import { localTime } from '@/device/clock';
import { dateInLocale, readDay } from '@/ui/calendar';
import { grouped } from '@/ui/numbers';

/** What screens show where a value is missing. */
const NOTHING = '—';
const ENGLISH = 'en-GB';

export type DateInput = Date | string | number | null | undefined;
export type AmountInput = number | string | null | undefined;

function read(input: DateInput, readText: (text: string) => Date): Date | undefined {
  if (input === null || input === undefined || input === '') return undefined;
  const date = typeof input === 'string' ? readText(input) : new Date(input);
  return Number.isNaN(date.getTime()) ? undefined : date;
}
const instantOf = (input: DateInput) => read(input, text => new Date(text));
const dayOf = (input: DateInput) => read(input, readDay);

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

/** "Meskerem 1, 2017 E.C." */
export function formatEthiopian(input: DateInput, script: 'latin' | 'ethiopic' = 'latin'): string {
  const date = instantOf(input);
  if (!date) return NOTHING;
  const { year, month, day } = gregorianToEthiopian(date);
  const months = script === 'ethiopic' ? ETHIOPIAN_MONTHS_AM : ETHIOPIAN_MONTHS_EN;
  return `${months[month - 1] ?? ''} ${day}, ${year} E.C.`;
}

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
  if (!Intl.RelativeTimeFormat) return formatDateTime(date, locale);
  const words = new Intl.RelativeTimeFormat(locale, { numeric: 'auto' });
  const seconds = Math.round((date.getTime() - Date.now()) / 1000);
  const unit = UNITS.find(([, length]) => length <= Math.abs(seconds));
  return unit ? words.format(Math.round(seconds / unit[1]), unit[0]) : words.format(0, 'second');
}

/** The fixed English greeting; the homes greet in the interface language, with `greeting` of their helpers. */
export function greeting(moment = new Date()): string {
  const hour = moment.getHours();
  return hour < 12 ? 'Good morning' : hour < 17 ? 'Good afternoon' : 'Good evening';
}

export const fullName = (person: {
  firstName?: string | null;
  middleName?: string | null;
  lastName?: string | null;
}) => [person.firstName, person.middleName, person.lastName].filter(Boolean).join(' ');

/** What there is to say, part by part on one line: "Grade 9 · 24 pupils". What is missing leaves no trace. */
export const dotted = (...parts: readonly (string | number | false | null | undefined)[]) =>
  parts.filter(Boolean).join(' · ');

/** Below a list of which the school sends only the beginning. */
export const onlyTheFirst = (items: readonly unknown[], total: number) =>
  items.length < total ? `These are the first ${items.length}. Search to find the others.` : undefined;

/** A person by the first and the last of their names. */
export const nameOf = ({ firstName, lastName }: { firstName: string; lastName: string }) =>
  `${firstName} ${lastName}`.trim();

/** "VICE_PRINCIPAL" as "Vice principal". */
export function humanise(word: string | null | undefined): string {
  if (!word) return NOTHING;
  const words = word.replace(/[_-]+/g, ' ').toLowerCase().trim();
  return words.charAt(0).toUpperCase() + words.slice(1);
}

const SALUTATION = /^\s*(?:dear|hello|hi)\b[^,\r\n]*,\s*/i;

/** Words that are never broken at the end of a line, such as an amount inside a sentence. */
export const inOnePiece = (words: string) => words.replaceAll(' ', '\u00A0');

/** What a message says, on one line: without its salutation, its sign-off and its own title. */
export function messagePreview(body: string, title = ''): string {
  const paragraphs = body.replace(SALUTATION, '').split(/\n\s*\n/);
  const last = paragraphs.at(-1)?.trim() ?? '';
  if (paragraphs.length > 1 && last && last.length <= 80 && !/[.!?:]$/.test(last)) paragraphs.pop();
  return withoutTitle(paragraphs.join('\n\n'), title.trim()).replace(/\s+/g, ' ').trim();
}

function withoutTitle(text: string, title: string): string {
  const rest = text.slice(title.length);
  if (!title || text.slice(0, title.length).toLowerCase() !== title.toLowerCase()) return text;
  const cutsAWord = /[\p{L}\p{M}\p{N}]$/u.test(title) && /^['’]?[\p{L}\p{M}\p{N}]/u.test(rest);
  return cutsAWord ? text : rest.replace(/^[\s.:—–-]+/, '');
}

/** Grade and section as one label, the grade said once: "Grade 9" and "9B" or "Grade 9 B". */
export function classLabel(grade?: string | null, section?: string | null): string {
  if (!section) return grade || NOTHING;
  if (!grade || section.toLowerCase().startsWith(grade.toLowerCase())) return section;
  return `${grade} ${section}`;
}

/** "1 chapter", "1,500 marks" */
export const plural = (count: number, one: string, many = `${one}s`) =>
  `${formatNumber(count)} ${count === 1 ? one : many}`;

export const formatNumber = (value: number | null | undefined) =>
  value === null || value === undefined ? NOTHING : grouped(value, 3, { keepZeros: false });

export const formatMoney = (value: number, currency = 'ETB') => `${currency} ${grouped(value, 2)}`;

function amountOf(input: AmountInput): number | undefined {
  if (input === null || input === undefined || (typeof input === 'string' && !input.trim())) return undefined;
  const amount = Number(input);
  return Number.isFinite(amount) ? amount : undefined;
}

/** "ETB 1,234.00" */
export function formatBirr(input: AmountInput, currency = 'ETB'): string {
  const amount = amountOf(input);
  return amount === undefined ? NOTHING : formatMoney(amount, currency);
}

const SHORT_FORMS = [
  [1_000_000_000, 1_000_000_000, 'B'],
  [1_000_000, 1_000_000, 'M'],
  [10_000, 1000, 'K'],
] as const;

/** "ETB 12.5K"; an amount below ten thousand is written out. */
export function formatBirrCompact(input: AmountInput, currency = 'ETB'): string {
  const amount = amountOf(input);
  if (amount === undefined) return NOTHING;
  const form = SHORT_FORMS.find(([from]) => Math.abs(amount) >= from);
  if (!form) return formatMoney(amount, currency);
  const [, divisor, suffix] = form;
  return `${currency} ${grouped(amount / divisor, 1, { keepZeros: false })}${suffix}`;
}

export const formatPercent = (fraction: number, decimals = 0) => `${(fraction * 100).toFixed(decimals)}%`;

/** "13:05" as "1:05 PM". */
export function formatClock(time: string, locale = ENGLISH): string {
  const [hours = '', minutes] = time.split(':');
  const hour = Number(hours);
  if (Number.isNaN(hour) || minutes === undefined) return time;
  const english = `${hour % 12 || 12}:${minutes} ${hour < 12 ? 'AM' : 'PM'}`;
  if (locale === ENGLISH) return english;
  return dateInLocale(new Date(2000, 0, 1, hour, Number(minutes)), locale, 'clock') ?? english;
}
