/*
 * Reads a teacher's week from the published timetable of the active school year and picks one
 * day's lessons out of it.
 */
import { academic, timetable } from '@/client/endpoints/app';

interface Cell {
  /** From 1 for Monday to 7 for Sunday. */
  dayOfWeek: number;
  free: boolean;
  subject: string | null;
  className: string | null;
  room: string | null;
}

interface Period {
  id: string;
  kind: string;
  label: string;
  startsAt: string;
  endsAt: string;
  cells: Cell[];
}

export interface TeachingWeek {
  periods: Period[];
}

export type TaughtLesson = { period: Period; cell: Cell };

/** The signed-in teacher's week in the published timetable; null where the school has none. */
export async function readMyWeek(): Promise<TeachingWeek | null> {
  const year = await academic.activeYear();
  if (!year.id) return null;
  const published = await timetable.list<{ items: { id: string }[] }>({
    academicYearId: year.id,
    status: 'PUBLISHED',
  });
  // Of several published timetables the first one listed counts.
  const [first] = published.items;
  return first ? timetable.myWeek<TeachingWeek>(first.id) : null;
}

/**
 * Accepts a week that is not there and then gives no lessons. Periods of another kind are left
 * out, and the order of the rest is kept.
 */
export const lessonsOn = (week: TeachingWeek | null | undefined, isoDay: number): TaughtLesson[] =>
  (week?.periods ?? [])
    .filter(({ kind }) => kind === 'LESSON')
    .flatMap(period => {
      // Takes the first cell for that day; a period with no cell, or a free one, adds nothing.
      const cell = period.cells.find(({ dayOfWeek }) => dayOfWeek === isoDay);
      return cell && !cell.free ? [{ period, cell }] : [];
    });
