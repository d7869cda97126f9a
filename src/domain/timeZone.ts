/** The zone of a school that names none, or one that nobody knows. */
export const DEFAULT_SCHOOL_TIMEZONE = 'Africa/Addis_Ababa';

/** The fields of an instant as a clock on the wall of a time zone shows them. */
export interface WallClock {
  /** "Mon" to "Sun". */
  weekday: string;
  year: string;
  month: string;
  day: string;
  hour: string;
  minute: string;
  second: string;
}

/** Making a converter is slow on a phone, so each zone keeps the one it got. */
const converters = new Map<string, Intl.DateTimeFormat>();

function converterFor(timeZone: string): Intl.DateTimeFormat {
  let converter = converters.get(timeZone);
  if (!converter) {
    converter = new Intl.DateTimeFormat('en-US', {
      timeZone,
      weekday: 'short',
      year: 'numeric',
      month: '2-digit',
      day: '2-digit',
      hour: '2-digit',
      minute: '2-digit',
      second: '2-digit',
      hourCycle: 'h23',
    });
    converters.set(timeZone, converter);
  }
  return converter;
}

/** Throws a RangeError for a zone that the platform does not know. */
export function wallClockIn(timeZone: string, instant: Date): WallClock {
  const parts = converterFor(timeZone).formatToParts(instant);
  return Object.fromEntries(parts.map(part => [part.type, part.value])) as unknown as WallClock;
}

/** As times and dates are written: 7 is "07". */
export const twoDigits = (value: number) => String(value).padStart(2, '0');
