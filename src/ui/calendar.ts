/**
 * How the kit reads dates and writes them in a language, always by the calendar and clock of this phone.
 */

const FIELDS = {
  weekday: { weekday: 'short', day: 'numeric', month: 'short' },
  month: { month: 'short' },
  short: { day: 'numeric', month: 'short', year: 'numeric' },
  long: { day: 'numeric', month: 'long', year: 'numeric' },
  // With halves of the day, "05:00 in the afternoon" would be 11 in the morning on the Ethiopian clock.
  time: { hour: '2-digit', minute: '2-digit', hourCycle: 'h23' },
  moment: { day: 'numeric', month: 'short', hour: '2-digit', minute: '2-digit', hourCycle: 'h23' },
} satisfies Record<string, Intl.DateTimeFormatOptions>;

type Fields = keyof typeof FIELDS;

/**
 * Phones call November "Sadaasa" and "ሕዳር", which are months of the Ethiopian calendar and begin later: who
 * reads them so comes eight to ten days late. In Amharic they write foreign months with foreign names.
 */
const NAMES: Record<string, { weekday: string; month: string } | undefined> = {
  om: {
    weekday: 'Dil Wix Kib Rob Kam Jim San',
    month: 'Jan Feb Mar Apr May Jun Jul Aug Sep Oct Nov Dec',
  },
  ti: {
    weekday: 'ሰን ሰኑ ሰሉ ረቡ ሓሙ ዓር ቀዳ',
    month: 'ጃንዩ ፌብሩ ማርች ኤፕሪ ሜይ ጁን ጁላይ ኦገስ ሴፕቴ ኦክቶ ኖቬም ዲሴም',
  },
};

function writerIn(locale: string, fields: Fields): (moment: number) => string {
  const names = NAMES[locale];
  const format = new Intl.DateTimeFormat(names ? 'en-GB' : locale, { ...FIELDS[fields], timeZone: 'UTC' });
  if (!names) return moment => format.format(moment);
  return moment => {
    const date = new Date(moment);
    const written = {
      weekday: names.weekday.split(' ')[date.getUTCDay()],
      month: names.month.split(' ')[date.getUTCMonth()],
    };
    const parts = format.formatToParts(moment);
    return parts.map(({ type, value }) => written[type as keyof typeof written] ?? value).join('');
  };
}

/** A formatter takes a phone a few milliseconds to make, which a long list would feel on every row. */
const made = new Map<string, (moment: number) => string>();

/** The date with the named fields, or nothing when the platform can't write that language. */
export function dateInLocale(date: Date, locale: string, fields: Fields): string | undefined {
  const key = `${locale} ${fields}`;
  try {
    let write = made.get(key);
    if (!write) {
      write = writerIn(locale, fields);
      made.set(key, write);
    }
    // A kept formatter would hold on to the time zone it was made in; the phone's clock never does.
    return write(
      Date.UTC(date.getFullYear(), date.getMonth(), date.getDate(), date.getHours(), date.getMinutes()),
    );
  } catch {
    return undefined;
  }
}

/** The app's English is written the British way; its other languages go to the platform by their own codes. */
export const platformLocale = (locale: string) => (locale === 'en' ? 'en-GB' : locale);

const DAY_ALONE = /^(\d{4}-\d{2}-\d{2})(T00:00(:00(\.0+)?)?Z)?$/;

/**
 * Reads a text as a day of the calendar. A text that holds only a date, or its midnight in UTC, names that very
 * day wherever the phone is; read as an instant it would be the evening before west of London.
 */
export function readDay(text: string): Date {
  const day = DAY_ALONE.exec(text.trim())?.[1];
  return new Date(day ? `${day}T00:00` : text);
}

/** The day that a form's text begins with, at midnight on this phone; a missing part counts as the first. */
export function dayIn(text: string): Date {
  const [year, month, day] = text.slice(0, 10).split('-').map(Number);
  return new Date(year || 2000, (month || 1) - 1, day || 1);
}

/** A day and a time on this phone's clock as the instant that the server keeps, in UTC. */
export function instantAt(day: string, time: string): string {
  const [hour, minute] = time.split(':');
  const moment = dayIn(day);
  moment.setHours(Number(hour || 17), Number(minute || 0), 0, 0);
  return moment.toISOString();
}

/** Whether somebody typed a 24-hour time with two digits each: "06:45". */
export const isTime = (text: string) => /^([01]\d|2[0-3]):[0-5]\d$/.test(text);
