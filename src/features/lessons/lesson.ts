import { dayAgainstClock, type SchoolClockReading } from '@/domain/schoolClock';
import { clock as timeOfDay } from '@/ui/dates';
import { dotted } from '@/ui/words';

export interface LessonItem {
  id: string;
  startsAt: string;
  endsAt: string;
  /** The subject, or the name of the period. */
  title: string;
  /** Class and room, or teacher and room. */
  detail: string | null;
}

/** A lesson as the school tells a family of it. */
export interface ChildLesson {
  id: string;
  period: { kind: string; startsAt: string; endsAt: string; label: string };
  /** None for a lesson that is free. */
  subject: { name: string } | null;
  teacherName?: string | null;
  room: { name: string } | null;
}

export const isLesson = ({ period }: ChildLesson) => period.kind === 'LESSON';

const asItem = ({ id, period, subject, teacherName, room }: ChildLesson): LessonItem => ({
  id,
  startsAt: period.startsAt,
  endsAt: period.endsAt,
  title: subject?.name ?? period.label,
  detail: dotted(teacherName, room?.name) || null,
});

/** Without the breaks between them. */
export const lessonsIn = (day: readonly ChildLesson[]) => day.filter(isLesson).map(asItem);

/** Which lesson of the day is on, which comes next, and how each one stands. Lessons are told apart by identity. */
export const placeLessons = (lessons: readonly LessonItem[], clock: SchoolClockReading, isoDay: number) =>
  dayAgainstClock(lessons, lesson => lesson, clock, isoDay);

export const spanOf = ({ startsAt, endsAt }: Pick<LessonItem, 'startsAt' | 'endsAt'>) =>
  `${timeOfDay(startsAt)}–${timeOfDay(endsAt)}`;
