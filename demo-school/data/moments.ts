const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;

/** The day at the school, three hours ahead of UTC all year. */
const dayAt = (moment: number) => new Date(moment + 180 * MINUTE).toISOString().slice(0, 10);

/** The date so many days after another or after today: `daysAfter(now(), -1)` was yesterday. */
export const daysAfter = (from: Date | string, days: number) => dayAt(new Date(from).getTime() + days * DAY);

/** A moment in the past, as an instant: "25m" is 25 minutes ago, "3d 14:05" was three days ago by the school's clock. */
export function ago(now: Date, text: `${number}m` | `${number}d ${string}`): string {
  const count = Number.parseInt(text, 10);
  if (text.endsWith('m')) return new Date(now.getTime() - count * MINUTE).toISOString();
  const time = text.slice(text.indexOf(' ') + 1);
  return new Date(`${daysAfter(now, -count)}T${time}:00+03:00`).toISOString();
}
