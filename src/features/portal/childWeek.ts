import type { ChildLesson } from '@/features/lessons/lesson';

/** One period of one day in the week of a class. */
export interface WeekSlot extends ChildLesson {
  /** From Monday as 1. */
  dayOfWeek: number;
  period: ChildLesson['period'] & { sequence: number };
  note?: string | null;
}

export interface ChildWeek {
  section: { name: string } | null;
  slots: WeekSlot[];
}

/** The week day by day, from today on: what has passed comes round again at the end. */
export function daysFrom(slots: readonly WeekSlot[], today: number) {
  const days = [...new Set(slots.map(({ dayOfWeek }) => dayOfWeek))];
  const until = (day: number) => (day - today + 7) % 7;
  return days
    .sort((a, b) => until(a) - until(b))
    .map(day => ({
      day,
      slots: slots
        .filter(({ dayOfWeek }) => dayOfWeek === day)
        .sort((a, b) => a.period.sequence - b.period.sequence),
    }));
}
