/**
 * How the kit reads dates and writes them in a language, always by the calendar and clock of this phone.
 */

const FIELDS = {
  weekday: { weekday: 'short', day: 'numeric', month: 'short' },
  short: { day: 'numeric', month: 'short', year: 'numeric' },
  long: { day: 'numeric', month: 'long', year: 'numeric' },
  time: { hour: '2-digit', minute: '2-digit' },
  clock: { hour: 'numeric', minute: '2-digit', hour12: true },
} satisfies Record<string, Intl.DateTimeFormatOptions>;

/** A formatter takes a phone a few milliseconds to make, which a long list would feel on every row. */
const made = new Map<string, Intl.DateTimeFormat>();

/** The date with the named fields, or nothing when the platform can't write that language. */
export function dateInLocale(date: Date, locale: string, fields: keyof typeof FIELDS): string | undefined {
  const key = `${locale} ${fields}`;
  try {
    let format = made.get(key);
    if (!format) {
      format = new Intl.DateTimeFormat(locale, { ...FIELDS[fields], timeZone: 'UTC' });
      made.set(key, format);
    }
    // A kept formatter would hold on to the time zone it was made in; the phone's clock never does.
    return format.format(
      Date.UTC(date.getFullYear(), date.getMonth(), date.getDate(), date.getHours(), date.getMinutes()),
    );
  } catch {
    return undefined;
  }
}

/** The app's English is written the British way; its other languages go to the platform by their own codes. */
export const platformLocale = (locale: string) => (locale === 'en' ? 'en-GB' : locale);

/**
 * Reads a text as a day of the calendar. A text that holds only a date names that very day wherever the
 * phone is; read as an instant it would be midnight in London, and the evening before west of it.
 */
export const readDay = (text: string) =>
  new Date(/^\d{4}-\d{2}-\d{2}$/.test(text.trim()) ? `${text.trim()}T00:00` : text);

const twoDigits = (part: number) => String(part).padStart(2, '0');

/** The phone's calendar day as "YYYY-MM-DD". */
export const localDate = (moment = new Date()) =>
  `${String(moment.getFullYear()).padStart(4, '0')}-${twoDigits(moment.getMonth() + 1)}-${twoDigits(moment.getDate())}`;

/** The phone's clock as "HH:MM". */
export const localTime = (moment: Date) =>
  `${twoDigits(moment.getHours())}:${twoDigits(moment.getMinutes())}`;
