import { DEFAULT_SCHOOL_TIMEZONE, twoDigits, wallClockIn } from './timeZone';

export { DEFAULT_SCHOOL_TIMEZONE };

export interface SchoolClockReading {
  /** 1 (Monday) to 7 (Sunday). */
  isoDay: number;
  /** Since local midnight. */
  minutes: number;
  /** Within the minute. */
  seconds: number;
  /** "07:05" */
  hhmm: string;
  /** "2024-01-02" */
  date: string;
}

export type LessonPhase = 'done' | 'now' | 'later';

/** "HH:MM" on a 24-hour clock; a lesson without a time has none. */
type TimeOfDay = string | null | undefined;

export interface LessonTimes {
  startsAt: TimeOfDay;
  endsAt: TimeOfDay;
}

const ISO_DAYS: { readonly [weekday: string]: number | undefined } = {
  Mon: 1,
  Tue: 2,
  Wed: 3,
  Thu: 4,
  Fri: 5,
  Sat: 6,
  Sun: 7,
};

const hhmm = (hour: number, minute: number) => `${twoDigits(hour)}:${twoDigits(minute)}`;

function readingIn(timeZone: string, now: Date): SchoolClockReading | null {
  try {
    const local = wallClockIn(timeZone, now);
    const isoDay = ISO_DAYS[local.weekday];
    // Some platforms call midnight hour 24.
    const hour = Number(local.hour) % 24;
    const minute = Number(local.minute);
    if (!isoDay || !Number.isFinite(hour) || !Number.isFinite(minute)) return null;
    return {
      isoDay,
      minutes: hour * 60 + minute,
      seconds: Number(local.second) || 0,
      hhmm: hhmm(hour, minute),
      date: `${local.year}-${local.month}-${local.day}`,
    };
  } catch {
    return null;
  }
}

const deviceReading = (now: Date): SchoolClockReading => ({
  isoDay: now.getDay() || 7,
  minutes: now.getHours() * 60 + now.getMinutes(),
  seconds: now.getSeconds(),
  hhmm: hhmm(now.getHours(), now.getMinutes()),
  date: `${now.getFullYear()}-${twoDigits(now.getMonth() + 1)}-${twoDigits(now.getDate())}`,
});

/** The school's weekday and time of day, whatever zone the phone is set to. */
export const schoolClock = (timeZone?: string | null, now: Date = new Date()): SchoolClockReading =>
  (timeZone ? readingIn(timeZone, now) : null) ??
  readingIn(DEFAULT_SCHOOL_TIMEZONE, now) ??
  deviceReading(now);

/** Minutes since midnight; NaN for a text that is no time. */
export function clockMinutes(time: TimeOfDay): number {
  if (!time) return NaN;
  const [hours, minutes = '0'] = time.split(':');
  return Number(hours) * 60 + Number(minutes);
}

export function lessonPhase(
  startsAt: TimeOfDay,
  endsAt: TimeOfDay,
  reading: SchoolClockReading,
): LessonPhase {
  const start = clockMinutes(startsAt);
  const end = clockMinutes(endsAt);
  if (!Number.isFinite(start) || !Number.isFinite(end)) return 'later';
  if (reading.minutes >= end) return 'done';
  return reading.minutes >= start ? 'now' : 'later';
}

/** How much of a lesson has passed, from 0 to 1. */
export function lessonProgress(startsAt: TimeOfDay, endsAt: TimeOfDay, reading: SchoolClockReading): number {
  const start = clockMinutes(startsAt);
  const end = clockMinutes(endsAt);
  if (!Number.isFinite(start) || !Number.isFinite(end) || end <= start) return 0;
  const passed = (reading.minutes + reading.seconds / 60 - start) / (end - start);
  return Math.min(1, Math.max(0, passed));
}

export function minutesUntil(time: TimeOfDay, reading: SchoolClockReading): number {
  const minutes = clockMinutes(time);
  return Number.isFinite(minutes) ? Math.max(0, minutes - reading.minutes) : 0;
}

/** One weekday's lessons against the clock: which is on, which comes next, and how each one stands. */
export function dayAgainstClock<Lesson>(
  lessons: readonly Lesson[],
  timesOf: (lesson: Lesson) => LessonTimes,
  reading: SchoolClockReading,
  isoDay: number,
): { current: Lesson | null; next: Lesson | null; phaseOf: (lesson: Lesson) => LessonPhase } {
  if (isoDay !== reading.isoDay) {
    const phase = isoDay < reading.isoDay ? 'done' : 'later';
    return { current: null, next: null, phaseOf: () => phase };
  }

  const phaseOf = (lesson: Lesson) => {
    const { startsAt, endsAt } = timesOf(lesson);
    return lessonPhase(startsAt, endsAt, reading);
  };
  // A lesson without a readable start comes last, so that it never hides the one that is really next.
  const startOf = (lesson: Lesson) => {
    const start = clockMinutes(timesOf(lesson).startsAt);
    return Number.isFinite(start) ? start : Number.MAX_VALUE;
  };
  const inOrder = [...lessons].sort((a, b) => startOf(a) - startOf(b));
  const first = (phase: LessonPhase) => inOrder.find(lesson => phaseOf(lesson) === phase) ?? null;
  return { current: first('now'), next: first('later'), phaseOf };
}

/** How long a clock on the screen waits before it reads again: just past the next whole minute. */
export const msToNextMinute = (now: Date = new Date()) =>
  60_000 - (now.getSeconds() * 1000 + now.getMilliseconds()) + 50;
