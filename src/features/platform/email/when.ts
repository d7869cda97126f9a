import { localDate, localTime } from '@/device/clock';

/** "2026-12-05 09:00" on this phone's clock; nothing where it is written otherwise. */
export function parseWhen(text: string): Date | undefined {
  const parts = /^(\d{4})-(\d\d)-(\d\d)[ T](\d{1,2}):(\d\d)$/.exec(text.trim());
  if (!parts) return undefined;
  const [year, month, day, hour, minute] = parts.slice(1).map(Number);
  // What is beyond the end of a month or a day goes on in the next.
  return new Date(year, month - 1, day, hour, minute);
}

export const writeWhen = (moment: Date) => `${localDate(moment)} ${localTime(moment)}`;
