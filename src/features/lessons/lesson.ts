import { dayAgainstClock, type SchoolClockReading } from '@/domain/schoolClock';
import { clock as timeOfDay } from '@/ui/displayHelpers';

export interface LessonItem {
  id: string;
  startsAt: string;
  endsAt: string;
  /** The subject, or the name of the period. */
  title: string;
  /** Class and room, or teacher and room. */
  detail: string | null;
}

/** Which lesson of the day is on, which comes next, and how each one stands. Lessons are told apart by identity. */
export const placeLessons = (lessons: readonly LessonItem[], clock: SchoolClockReading, isoDay: number) =>
  dayAgainstClock(lessons, lesson => lesson, clock, isoDay);

export const spanOf = ({ startsAt, endsAt }: Pick<LessonItem, 'startsAt' | 'endsAt'>) =>
  `${timeOfDay(startsAt)}–${timeOfDay(endsAt)}`;
