import type { RunningAttempt } from '@/client/endpoints/practice';

const LONGEST_PAUSE_MS = 30_000;

/** The pause after this one, before a silent school is asked again: thousands of phones may ask in the same minute. */
export const longerPause = (pause: number) => Math.min(2 * pause, LONGEST_PAUSE_MS);

const padded = (part: number) => String(part).padStart(2, '0');

/** "1:05:09", "4:59"; a second that has begun counts as a whole one. */
export function clockText(milliseconds: number): string {
  const left = Math.max(0, Math.ceil(milliseconds / 1000));
  const [hours, minutes, seconds] = [Math.floor(left / 3600), Math.floor(left / 60) % 60, left % 60];
  return `${hours ? `${hours}:${padded(minutes)}` : minutes}:${padded(seconds)}`;
}

const A_MINUTE_MS = 60_000;

/** The time that a paper leaves. The school's clock counts, whatever the phone's says. */
export function timerOf({ now, endsAt }: RunningAttempt) {
  const seenAt = (schoolTime: number) => ({ schoolTime, date: Date.now(), running: performance.now() });
  let seen = seenAt(now);
  const passed = () => Date.now() - seen.date;
  return {
    left: () => new Date(endsAt).getTime() - seen.schoolTime - passed(),
    /** The phone has slept, or its clock was set: the school has to say how late it is. */
    isInDoubt: () => Math.abs(passed() - (performance.now() - seen.running)) > A_MINUTE_MS,
    setBy: (schoolTime: number) => {
      seen = seenAt(schoolTime);
    },
  };
}
