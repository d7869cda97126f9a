import { perSchool } from './perSchool';
import type { Records, Section, Teaching } from './records';

export const PERIODS = [
  ['1', 'LESSON', 'Period 1', '08:00', '08:40'],
  ['2', 'LESSON', 'Period 2', '08:45', '09:25'],
  ['break', 'BREAK', 'Break', '09:25', '09:45'],
  ['3', 'LESSON', 'Period 3', '09:45', '10:25'],
  ['4', 'LESSON', 'Period 4', '10:30', '11:10'],
  ['5', 'LESSON', 'Period 5', '11:15', '11:55'],
  ['lunch', 'BREAK', 'Lunch', '11:55', '13:00'],
  ['6', 'LESSON', 'Period 6', '13:00', '13:40'],
  ['7', 'LESSON', 'Period 7', '13:45', '14:25'],
].map(([id, kind, label, startsAt, endsAt]) => ({ id, kind, label, startsAt, endsAt }));

export const SCHOOL_DAYS = [1, 2, 3, 4, 5];

export interface Lesson extends Teaching {
  dayOfWeek: number;
  periodId: string;
  room: string;
}

/** The week of the whole school: nobody teaches two classes at once, and no class has a subject twice a day. */
function makeTimetable({ sections, teaching }: Pick<Records, 'sections' | 'teaching'>): Lesson[] {
  const lessons: Lesson[] = [];
  const courses = new Map(
    sections.map(({ id }) => [id, teaching.filter(({ sectionId }) => sectionId === id)]),
  );
  const given = new Map<Teaching, number>();
  for (const dayOfWeek of SCHOOL_DAYS) {
    const today = new Map<string, Set<string>>();
    for (const period of PERIODS.filter(({ kind }) => kind === 'LESSON')) {
      const busy = new Set<string>();
      for (const section of sections) {
        const had = today.get(section.id) ?? new Set();
        const course = courses
          .get(section.id)!
          .filter(({ subjectId, staffId }) => !had.has(subjectId) && !busy.has(staffId))
          .sort((a, b) => (given.get(a) ?? 0) - (given.get(b) ?? 0))[0];
        if (!course) continue;
        busy.add(course.staffId);
        today.set(section.id, had.add(course.subjectId));
        given.set(course, (given.get(course) ?? 0) + 1);
        lessons.push({ ...course, dayOfWeek, periodId: period.id, room: roomOf(section) });
      }
    }
  }
  return lessons;
}

/** Each class has a room of its own; the second campus numbers on from 20. */
const roomOf = ({ name }: Section) => `Room ${Number.parseInt(name, 10) + (name.endsWith('B') ? 20 : 0)}`;

/** The published timetable. */
export const timetableOf = perSchool(makeTimetable);
