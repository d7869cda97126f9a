import { randomUUID } from 'node:crypto';
import type { School } from '../area';
import type { Teaching } from './classes';
import { idOf } from './ids';
import { perSchool } from './perSchool';
import { PERIODS, SCHOOL_DAYS, schoolDayOf, wishesAgainst, type BellSchedule } from './schoolDay';
import { OFFICE } from './staff';
import { activeYear } from './years';

export { PERIODS, SCHOOL_DAYS };

export interface Lesson extends Pick<Teaching, 'staffId' | 'sectionId' | 'subjectId'> {
  id: string;
  dayOfWeek: number;
  periodId: string;
  /** Its name; empty where none is set. */
  room: string;
}

/** One timetable of a year: the one that the school follows, one in preparation, or an earlier one. */
export interface Timetable {
  id: string;
  name: string;
  version: number;
  status: 'DRAFT' | 'PUBLISHED' | 'ARCHIVED';
  yearId: string;
  bellsId: string;
  effectiveFrom: string | null;
  lessons: Lesson[];
}

export interface PlanRules {
  maxPeriodsPerTeacherPerDay: number;
  maxLessonsPerSubjectPerDay: number;
  teacherDays: 'COMPACT' | 'SPREAD';
}

export const timetablesOf = perSchool((school: School): Timetable[] => {
  const { records } = school;
  const [year] = records.years;
  const [bells] = schoolDayOf(school).bells;
  const timetable = (version: number, own: Pick<Timetable, 'name' | 'status'> & Partial<Timetable>) => ({
    id: idOf('timetable', version),
    version,
    yearId: year.id,
    bellsId: bells.id,
    effectiveFrom: null,
    lessons: [],
    ...own,
  });
  return [
    timetable(2, { name: 'Second semester', status: 'DRAFT' }),
    timetable(1, {
      name: 'This year',
      status: 'PUBLISHED',
      effectiveFrom: year.startsOn,
      lessons: planWeek(
        school,
        year.id,
        bells,
        { maxPeriodsPerTeacherPerDay: 7, maxLessonsPerSubjectPerDay: 1, teacherDays: 'SPREAD' },
        mathematicsLessons(school),
      ),
    }),
  ];
});

/** The teacher people sign in as has the same classes at the same hours every day. */
const mathematicsLessons = ({ records: { sections, teaching, staff } }: School): Lesson[] =>
  teaching
    .filter(({ staffId }) => staffId === staff[OFFICE.length].id)
    .flatMap(({ staffId, sectionId, subjectId }) => {
      const { name, roomName } = sections.find(({ id }) => id === sectionId)!;
      const { id: periodId } = PERIODS.find(({ label }) => label === MATHEMATICS[name])!;
      return SCHOOL_DAYS.map(dayOfWeek => ({
        id: randomUUID(),
        staffId,
        sectionId,
        subjectId,
        dayOfWeek,
        periodId,
        room: roomName ?? '',
      }));
    });
const MATHEMATICS: Partial<Record<string, string>> = {
  '11A': 'Period 2',
  '9A': 'Period 3',
  '12A': 'Period 5',
  '10A': 'Period 6',
};

/** The lessons that the school follows. */
export const timetableOf = (school: School): Lesson[] =>
  timetablesOf(school)
    .filter(({ status, yearId }) => status === 'PUBLISHED' && yearId === activeYear(school.records)?.id)
    .flatMap(({ lessons }) => lessons);

/** Who teaches what to the classes of a year, else the present one, without subjects that were retired. */
export function teachingOf({ records }: School, yearId = activeYear(records)?.id): Teaching[] {
  const { sections, subjects, teaching } = records;
  const classes = new Set(sections.filter(section => section.yearId === yearId).map(({ id }) => id));
  const retired = new Set(subjects.filter(({ isActive }) => !isActive).map(({ id }) => id));
  return teaching.filter(({ sectionId, subjectId }) => classes.has(sectionId) && !retired.has(subjectId));
}

/**
 * The week of the whole school around the lessons that stand already: nobody teaches two classes at once, and nobody
 * is called in when they cannot come.
 */
export function planWeek(
  school: School,
  yearId: string,
  bells: BellSchedule,
  rules: PlanRules,
  standing: readonly Lesson[] = [],
): Lesson[] {
  const { sections } = school.records;
  const courses = teachingOf(school, yearId).map(course => ({
    ...course,
    lessons: standing.filter(
      ({ sectionId, subjectId }) => sectionId === course.sectionId && subjectId === course.subjectId,
    ),
  }));
  const classes = sections.flatMap(section => {
    const own = courses.filter(({ sectionId }) => sectionId === section.id);
    return own.length ? { room: section.roomName ?? '', courses: own } : [];
  });
  const missing = ({ courses }: (typeof classes)[number]) =>
    courses.reduce((sum, { lessons, periodsPerWeek }) => sum + periodsPerWeek - lessons.length, 0);

  for (const [day, dayOfWeek] of bells.teachingDays.entries()) {
    const today = standing.filter(lesson => lesson.dayOfWeek === dayOfWeek);
    /** How many lessons each teacher has today. */
    const load = new Map<string, number>();
    const loadOf = (staffId: string) => load.get(staffId) ?? 0;
    for (const { staffId } of today) load.set(staffId, loadOf(staffId) + 1);
    /** A short week leaves every day a little shorter, not one of them empty. */
    const share = new Map(
      classes.map(one => [one, Math.ceil(missing(one) / (bells.teachingDays.length - day))]),
    );

    for (const { id: periodId } of bells.periods.filter(({ kind }) => kind === 'LESSON')) {
      const now = today.filter(lesson => lesson.periodId === periodId);
      const wishes = wishesAgainst(school, { yearId, dayOfWeek, periodId });
      const reluctant = new Set(wishes.map(({ staffId }) => staffId));
      const busy = new Set([
        ...now.map(({ staffId }) => staffId),
        ...wishes.filter(({ kind }) => kind === 'UNAVAILABLE').map(({ staffId }) => staffId),
      ]);
      /** Low goes first: what is furthest behind, and in a compact week whoever is at school already. */
      const turn = ({ staffId, lessons, periodsPerWeek }: (typeof courses)[number]) =>
        lessons.length / periodsPerWeek +
        (reluctant.has(staffId) ? 1 : 0) +
        (rules.teacherDays === 'COMPACT' && !loadOf(staffId) ? 0.25 : 0);

      // Classes that lack most choose first.
      for (const one of [...classes].sort((a, b) => missing(b) - missing(a))) {
        const { room, courses } = one;
        const left = share.get(one)!;
        if (!left || now.some(({ sectionId }) => sectionId === courses[0].sectionId)) continue;
        const [course] = courses
          .filter(
            ({ staffId, lessons, periodsPerWeek }) =>
              lessons.length < periodsPerWeek &&
              !busy.has(staffId) &&
              loadOf(staffId) < rules.maxPeriodsPerTeacherPerDay &&
              lessons.filter(lesson => lesson.dayOfWeek === dayOfWeek).length <
                rules.maxLessonsPerSubjectPerDay,
          )
          .sort((a, b) => turn(a) - turn(b));
        if (!course) continue;
        const { staffId, sectionId, subjectId } = course;
        share.set(one, left - 1);
        busy.add(staffId);
        load.set(staffId, loadOf(staffId) + 1);
        course.lessons.push({ id: randomUUID(), staffId, sectionId, subjectId, dayOfWeek, periodId, room });
      }
    }
  }
  return courses.flatMap(({ lessons }) => lessons);
}
