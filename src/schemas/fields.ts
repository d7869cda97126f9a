/**
 * The building blocks of every request schema. An area file looks like this:
 *
 *     import { changes, id, instant, lazy, text, upTo, whole, withRules, yesNo, z } from './fields';
 *     import { personNameSchema } from './shared';
 *
 *     const trip = lazy(() =>                              // a plain record, kept for what derives from it
 *       z.object({
 *         busId: id,                                       // identifier, the library's message
 *         driver: personNameSchema,
 *         name: text(2, 80, 'Name the trip'),              // trimmed, 2 to 80 characters, message when too short
 *         note: upTo(500).optional(),                      // trimmed, at most 500
 *         kind: z.enum(['DAILY', 'OUTING']).default('DAILY'),
 *         seats: whole(1, 80).default(40),
 *         startsAt: instant,                               // date converted from text
 *         endsAt: instant.optional(),
 *       }),
 *     );
 *     export const createTripSchema = lazy(() =>           // whole-record rules come last
 *       withRules(trip, (body, report) => {
 *         if (body.endsAt && body.endsAt < body.startsAt) report('It ends before it starts', 'endsAt');
 *       }),
 *     );
 *     export const updateTripSchema = lazy(() =>           // absent stays absent, null empties the note
 *       changes(trip, ['note']).omit({ busId: true }),
 *     );
 *
 * Three habits keep it sound and quick:
 * - every schema stands in `lazy`, and `z` comes from here, so that opening the app builds nothing;
 * - updates derive with `changes`, never with `.partial()`, which would fill in defaults;
 * - `.default()` comes last on a field; a record that is filled in whole takes `.prefault({})`.
 * Tests are tables of what is sent and what comes of it: `reads` in testing.ts.
 */
import type * as Zod from 'zod';

/** Stands for a value that is made when it is first used, and is used like the value itself. */
export function lazy<T extends object>(make: () => T): T {
  let made: T | undefined;
  const value = () => (made ??= make());
  return new Proxy({} as T, {
    get: (_, key) => Reflect.get(value(), key),
    has: (_, key) => key in value(),
    getPrototypeOf: () => Reflect.getPrototypeOf(value()),
    defineProperty: (_, key, property) => Reflect.defineProperty(value(), key, property),
  });
}

/** The schema library. Loading it takes longer than loading everything else here, so it waits as well. */
// eslint-disable-next-line @typescript-eslint/no-require-imports -- an import would load it at once
export const z: typeof Zod.z = lazy(() => require('zod').z);

export const id = lazy(() => z.uuid());
export const yesNo = lazy(() => z.boolean());

/**
 * How long a text may be. An emoji counts two or more, as it does for the school's server; the library's own
 * `min` and `max` would count fewer.
 */
const size =
  (min: number, max: number, tooShort?: string, tooLong?: string) =>
  ({ value: input, issues }: Zod.core.ParsePayload<string>) => {
    const issue = { input, origin: 'string', inclusive: true, exact: min === max, continue: true } as const;
    if (input.length < min) issues.push({ ...issue, code: 'too_small', minimum: min, message: tooShort });
    if (input.length > max) issues.push({ ...issue, code: 'too_big', maximum: max, message: tooLong });
  };

/** Trimmed text of `min` to `max` characters. */
export const text = (min: number, max: number, tooShort?: string, tooLong?: string) =>
  z
    .string()
    .trim()
    .check(size(min, max, tooShort, tooLong));

/** Trimmed text of at most `max` characters, possibly none. */
export const upTo = (max: number) => text(0, max);

/** Text that is taken exactly as sent, such as a password. */
export const untrimmed = (min: number, max: number, tooShort?: string, tooLong?: string) =>
  z.string().check(size(min, max, tooShort, tooLong));

/** Trimmed text of a certain form. */
export const matching = (form: RegExp, message?: string) => z.string().trim().regex(form, message);

/** A code that people may type in small letters; it is kept in capitals. */
export const code = (min: number, max: number) => z.string().trim().toUpperCase().check(size(min, max));

/** The last part of a page's address, such as "about-us". */
export const pageSlug = (min: number, max: number, message: string) =>
  text(min, max)
    .toLowerCase()
    .regex(/^[a-z0-9]+(-[a-z0-9]+)*$/, message);

export const whole = (min: number, max: number) => z.int().min(min).max(max);
export const number = (min: number, max: number) => z.number().min(min).max(max);

export const list = <T extends Zod.ZodType>(of: T, min: number, max: number, tooFew?: string) =>
  z.array(of).min(min, tooFew).max(max);

/** An amount of Birr, as text so that no cent is lost on the way. */
export const amount = (message: string) => matching(/^\d{1,9}(\.\d{1,2})?$/, message);

export const CALENDAR_DAY = /^\d{4}-\d{2}-\d{2}$/;

/** "2026-08-25" as text. Only the form is tested; some areas have an example of their own in the message. */
export const day = (message?: string) => matching(CALENDAR_DAY, message);

/** The calendar day, as most areas ask for it. */
export const date = lazy(() => day('Use a date such as 2026-09-15'));

export const CLOCK_TIME = /^([01]\d|2[0-3]):[0-5]\d$/;
const clockTime = (message: string) => matching(CLOCK_TIME, message);

export const time = lazy(() => clockTime('Use a 24-hour time such as 08:15'));

/** The time of a meeting or a bus. */
export const meetingTime = lazy(() => clockTime('Use a time such as 06:45'));

const ISO_INSTANT = /^(\d{4}-\d{2}-\d{2})(?:T(\d{2}:\d{2}(?::\d{2}(?:\.\d+)?)?)(Z|[+-]\d{2}:\d{2})?)?$/;

/**
 * Reads an ISO 8601 date or date-time. Without an offset it is UTC, wherever the phone is. The engine would
 * read 30 February as 2 March; here a day that does not exist is no date.
 */
export function readInstant(typed: string): Date | null {
  const [, date, clock = '00:00', offset = 'Z'] = ISO_INSTANT.exec(typed.trim()) ?? [];
  const midnight = new Date(`${date}T00:00Z`);
  if (Number.isNaN(midnight.getTime()) || !midnight.toISOString().startsWith(`${date}T`)) return null;
  const instant = new Date(`${date}T${clock}${offset}`);
  return Number.isNaN(instant.getTime()) ? null : instant;
}

/** A date converted from ISO text or from milliseconds. */
export const instant = lazy(() =>
  z.preprocess((sent: string | number | Date) => {
    if (typeof sent === 'number') return new Date(sent);
    return typeof sent === 'string' ? (readInstant(sent) ?? sent) : sent;
  }, z.date()),
);

/** A point in time that stays text: "2026-08-25T10:00:00Z", or with an offset such as "+03:00". */
export const instantText = lazy(() => z.iso.datetime({ offset: true }));

/** A number that may come as text, as in a query: `numberFromText(whole(1, 100)).default(20)`. */
export const numberFromText = <T extends Zod.ZodNumber>(rule: T) =>
  z.preprocess((sent: string | number) => {
    if (typeof sent !== 'string') return sent;
    return /^[\s\d.e+-]*$/i.test(sent) ? Number(sent) : NaN;
  }, rule);

/** Which page of a long list is asked for. */
export const page = lazy(() => numberFromText(z.int().min(1)).default(1));

/** True or false that may come as text: every text but the empty one is true, "false" too. */
export const yesNoFromText = lazy(() =>
  z.preprocess((sent: string | boolean) => (typeof sent === 'string' ? sent !== '' : sent), z.boolean()),
);

export const email = (message?: string) => z.string().trim().toLowerCase().email(message).max(255);

/** An address that people open at a tap: http and https only. */
export const webAddress = (longest = Infinity, message?: string) =>
  z
    .string()
    .trim()
    .url({ protocol: /^https?$/, error: message })
    .check(size(0, longest));

/** Forms send an empty text for "none". Only that: blanks are judged like any other text. */
export const emptyAsAbsent = <T extends Zod.ZodType>(rule: T) =>
  z.preprocess((sent?: string) => (sent === '' ? undefined : sent), rule.optional()).optional();

/** Where a link leads: any text ("/about", "#top", "mailto:…") except what would run as a program. */
export const linkTarget = (min: number, max: number) =>
  text(min, max).refine(
    target => !/^(javascript|data|vbscript):/i.test(target.replace(/[\s\p{C}]/gu, '')),
    'That link cannot be opened',
  );

export type Report = (message: string, ...path: PropertyKey[]) => void;

/**
 * Adds the rules that look at several fields of a record. They run when every field is there and of its
 * type, also when some field is too long or of the wrong form.
 */
export const withRules = <T extends Zod.ZodObject>(
  record: T,
  rules: (body: Zod.output<T>, report: Report) => void,
): T =>
  record.superRefine((body, context) =>
    rules(body, (message, ...path) => context.addIssue({ code: 'custom', message, path })),
  );

type Fields = Record<string, Zod.ZodType>;
type WithoutDefault<T> = T extends Zod.ZodDefault<infer Rule> | Zod.ZodPrefault<infer Rule> ? Rule : T;
type Changes<All extends Fields, Emptied extends keyof All> = {
  [Name in keyof All]: Zod.ZodOptional<
    Name extends Emptied ? Zod.ZodNullable<WithoutDefault<All[Name]>> : WithoutDefault<All[Name]>
  >;
};

/**
 * The record as the body of an update: every field may be absent, and an absent field stays absent. Those
 * named in `emptied` also take null, for "no longer given".
 */
export function changes<All extends Fields, Emptied extends keyof All & string = never>(
  record: Zod.ZodObject<All>,
  emptied: readonly Emptied[] = [],
) {
  const fields = Object.entries(record.shape).map(([name, field]) => {
    const hasDefault = field instanceof z.ZodDefault || field instanceof z.ZodPrefault;
    const rule = hasDefault ? field.unwrap() : field;
    return [name, z.optional(emptied.includes(name as Emptied) ? z.nullable(rule) : rule)];
  });
  return record.extend(Object.fromEntries(fields)) as unknown as Zod.ZodObject<Changes<All, Emptied>>;
}
