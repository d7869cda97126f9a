const padded = (part: number, length = 2) => String(part).padStart(length, '0');

/** The day of a moment on this phone's calendar, as "YYYY-MM-DD". */
export const localDate = (moment = new Date()) =>
  [padded(moment.getFullYear(), 4), padded(moment.getMonth() + 1), padded(moment.getDate())].join('-');

/** The time of a moment on this phone's clock, as "HH:MM". */
export const localTime = (moment = new Date()) =>
  `${padded(moment.getHours())}:${padded(moment.getMinutes())}`;

/** The day of a moment in UTC, where a form's dates must not depend on the phone. */
export const utcDate = (moment = new Date()) => moment.toISOString().slice(0, 10);

/** The day so many days after another, or before it; both as "YYYY-MM-DD". */
export const daysAfter = (day: string, days: number) =>
  utcDate(new Date(Date.parse(day) + days * 86_400_000));

/** The day in UTC so many days from now. */
export const utcDateIn = (days: number) => daysAfter(utcDate(), days);
