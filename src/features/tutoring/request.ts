import type { LessonSlot } from '@/client/endpoints/tutoring';
import { presentMoment } from '@/device/clock';
import { DEFAULT_SCHOOL_TIMEZONE, schoolClock } from '@/domain/schoolClock';
import { TUTORING_DAYS } from './words';

/** The slots for so many lessons a week: the first ones stay, new ones lie two days apart. */
export const slotsFor = (count: number, slots: readonly LessonSlot[]): LessonSlot[] =>
  Array.from(
    { length: count },
    (_, index) => slots[index] ?? { day: TUTORING_DAYS[(2 * index) % 7]!, time: '17:00' },
  );

/** What a lesson costs, in whole birr. */
export const priceOf = (hourlyRate: number | null, minutes: number) =>
  Math.round(((hourlyRate ?? 0) * minutes) / 60);

/** Today in Ethiopia, wherever the phone is. */
export const earliestStart = (now = presentMoment()) => schoolClock(DEFAULT_SCHOOL_TIMEZONE, now).date;
