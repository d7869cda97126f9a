import type { School } from '../area';
import type { Section, Teaching } from './classes';
import { perSchool } from './perSchool';

export const PERIODS = [
  ['1', 'LESSON', 'Period 1', '08:00', '08:40'],
  ['2', 'LESSON', 'Period 2', '08:45', '09:25'],
  ['break', 'BREAK', 'Break', '09:25', '09:45'],
  ['3', 'LESSON', 'Period 3', '09:45', '10:25'],
  ['4', 'LESSON', 'Period 4', '10:30', '11:10'],
  ['5', 'LESSON', 'Period 5', '11:15', '11:55'],
  ['lunch', 'LUNCH', 'Lunch', '11:55', '13:00'],
  ['6', 'LESSON', 'Period 6', '13:00', '13:40'],
  ['7', 'LESSON', 'Period 7', '13:45', '14:25'],
].map(([id, kind, label, startsAt, endsAt]) => ({ id, kind, label, startsAt, endsAt }));

export const SCHOOL_DAYS = [1, 2, 3, 4, 5];

export interface Lesson extends Teaching {
  dayOfWeek: number;
  periodId: string;
  room: string;
}

/** How often a week a class has each subject, where its teachers have the time. */
const WISHED: Partial<Record<string, number>> = { MAT: 5, ENG: 5, AMH: 4, PE: 2, ART: 2, ICT: 2, CIT: 2 };

/** The week of the whole school: nobody teaches two classes at once, and no class has a subject twice a day. */
function makeTimetable({ records: { sections, subjects, teaching } }: School): Lesson[] {
  const courses = teaching.map(course => {
    const { code } = subjects.find(({ id }) => id === course.subjectId)!;
    return { ...course, wished: WISHED[code] ?? 3, lessons: [] as Lesson[] };
  });
  const classes = sections.map(section => ({
    room: roomOf(section),
    courses: courses.filter(({ sectionId }) => sectionId === section.id),
  }));
  const lessonsOf = ({ courses }: (typeof classes)[number]) =>
    courses.reduce((sum, { lessons }) => sum + lessons.length, 0);

  for (const dayOfWeek of SCHOOL_DAYS) {
    for (const { id: periodId } of PERIODS.filter(({ kind }) => kind === 'LESSON')) {
      const busy = new Set<string>();
      // Classes that had to go without so far choose first.
      for (const { room, courses } of [...classes].sort((a, b) => lessonsOf(a) - lessonsOf(b))) {
        const [course] = courses
          .filter(({ staffId, lessons }) => !busy.has(staffId) && lessons.at(-1)?.dayOfWeek !== dayOfWeek)
          .sort((a, b) => a.lessons.length / a.wished - b.lessons.length / b.wished);
        if (!course) continue;
        const { staffId, sectionId, subjectId } = course;
        busy.add(staffId);
        course.lessons.push({ staffId, sectionId, subjectId, dayOfWeek, periodId, room });
      }
    }
  }
  return courses.flatMap(({ lessons }) => lessons);
}

/** Each class has a room of its own; the second campus numbers on from 20. */
const roomOf = ({ name }: Section) => `Room ${Number.parseInt(name, 10) + (name.endsWith('B') ? 20 : 0)}`;

/** The published timetable. */
export const timetableOf = perSchool(makeTimetable);
