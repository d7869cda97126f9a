const A_MINUTE_MS = 60_000;

/** How far the school's clock is ahead. Some people set their phone to Ethiopian time by hand, six hours off. */
let ahead = 0;

/** Takes the school's time from the date of an answer that was asked for at a moment of this phone's clock. */
export function setClockBy(date: string | null, askedAt: number) {
  const now = Date.now();
  const seen = Date.parse(date ?? '') - now;
  // The answer itself takes a while, most of all where the phone falls asleep meanwhile.
  if (Math.abs(seen - ahead) > now - askedAt + A_MINUTE_MS) ahead = seen;
}

/** The present moment, also on a phone whose clock is wrong. What only measures a time goes by `Date.now`. */
export const presentMoment = () => new Date(Date.now() + ahead);

const padded = (part: number, length = 2) => String(part).padStart(length, '0');

/** The day of a moment on this phone's calendar, as "YYYY-MM-DD". */
export const localDate = (moment = presentMoment()) =>
  [padded(moment.getFullYear(), 4), padded(moment.getMonth() + 1), padded(moment.getDate())].join('-');

/** The time of a moment on this phone's clock, as "HH:MM". */
export const localTime = (moment = presentMoment()) =>
  `${padded(moment.getHours())}:${padded(moment.getMinutes())}`;

/** The day of a moment in UTC, where a form's dates must not depend on the phone. */
export const utcDate = (moment = presentMoment()) => moment.toISOString().slice(0, 10);

/** The day so many days after another, or before it; both as "YYYY-MM-DD". */
export const daysAfter = (day: string, days: number) =>
  utcDate(new Date(Date.parse(day) + days * 86_400_000));

/** The day in UTC so many days from now. */
export const utcDateIn = (days: number) => daysAfter(utcDate(), days);
