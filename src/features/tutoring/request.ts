import type { LessonSlot } from '@/client/endpoints/tutoring';
import { utcDate } from '@/device/clock';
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

/** Today in Ethiopia, three hours ahead of UTC. */
export const earliestStart = (now = new Date()) => utcDate(new Date(now.getTime() + 3 * 60 * 60_000));
