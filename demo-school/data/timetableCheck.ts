/*
 * Compares a timetable with the teaching each section is due and with the times teachers cannot
 * come, and measures how the week falls for the teachers. checkTimetable gathers shortfalls and
 * clashes, and adds the figures of teacherDays when it is given a bell schedule. teacherDays
 * counts days and waiting periods from the lessons themselves, then has the same year planned
 * again with days spread out, so that the two totals can be compared.
 */
import type { School } from '../area';
import { accountIdOf } from './accounts';
import { fullName } from './people';
import { wishesAgainst, type BellSchedule } from './schoolDay';
import { planWeek, teachingOf, type Lesson, type Timetable } from './timetable';

const countOf = (texts: readonly string[]) => {
  const counts = new Map<string, number>();
  for (const text of texts) counts.set(text, (counts.get(text) ?? 0) + 1);
  return counts;
};

/** What still keeps a timetable from being published, or complete. */
export function checkTimetable(school: School, timetable: Timetable, bells: BellSchedule | undefined) {
  const { sections, subjects, staff } = school.records;
  const { lessons } = timetable;
  const nameOf = (of: readonly { id: string; name: string }[], id: string) =>
    of.find(entry => entry.id === id)?.name ?? '';
  // Section and subject together form the key, so the lookup for each load below must join the two
  // ids in the same order with the same space.
  const scheduled = countOf(lessons.map(({ sectionId, subjectId }) => `${sectionId} ${subjectId}`));
  const shortfalls = teachingOf(school, timetable.yearId).flatMap(load => {
    const count = scheduled.get(`${load.sectionId} ${load.subjectId}`) ?? 0;
    // A surplus is no shortfall: with 5 periods required, 5 or 6 scheduled pass, while 3 are
    // reported as 3 of 5.
    if (count >= load.periodsPerWeek) return [];
    return {
      loadId: load.id,
      sectionName: nameOf(sections, load.sectionId),
      subjectName: nameOf(subjects, load.subjectId),
      required: load.periodsPerWeek,
      scheduled: count,
    };
  });
  // Two lessons at once are refused when they are placed; a teacher may have become unavailable since.
  const clashes = lessons.flatMap(({ staffId, sectionId, dayOfWeek, periodId }) =>
    wishesAgainst(school, { yearId: timetable.yearId, dayOfWeek, periodId })
      .filter(wish => wish.kind === 'UNAVAILABLE' && wish.staffId === staffId)
      .map(() => {
        const teacher = staff.find(({ id }) => id === staffId)!;
        return `${fullName(teacher)} cannot come when ${nameOf(sections, sectionId)} has a lesson.`;
      }),
  );
  // Either list alone keeps the timetable from being ready. Without bells the week stays
  // undefined, which does not affect readiness.
  return {
    ready: !shortfalls.length && !clashes.length,
    lessons: lessons.length,
    clashes,
    unstaffed: 0,
    shortfalls,
    week: bells && teacherDays(school, timetable, bells),
  };
}

/** On how many days the teachers come in, and how long they wait between their lessons. */
export function teacherDays(school: School, { yearId, lessons }: Timetable, bells: BellSchedule) {
  const { records } = school;
  // Breaks are left out, so two lessons on either side of one are neighbours here and no waiting
  // is counted between them.
  const order = bells.periods.filter(({ kind }) => kind === 'LESSON').map(({ id }) => id);
  const daysOf = (own: readonly Lesson[]) => [...new Set(own.map(({ dayOfWeek }) => dayOfWeek))].sort();
  const perTeacher = <T>(all: readonly Lesson[], describe: (staffId: string, own: Lesson[]) => T) =>
    [...new Set(all.map(({ staffId }) => staffId))].map(staffId =>
      describe(
        staffId,
        all.filter(lesson => lesson.staffId === staffId),
      ),
    );
  const total = (numbers: readonly number[]) => numbers.reduce((sum, number) => sum + number, 0);

  const teachers = perTeacher(lessons, (staffId, own) => {
    const days = daysOf(own);
    const idle = days.map(day => {
      const places = own
        .filter(({ dayOfWeek }) => dayOfWeek === day)
        .map(({ periodId }) => order.indexOf(periodId));
      // The span from first to last lesson, less the lessons in it. Places 0, 2 and 3 give 3 - 0 +
      // 1 - 3 = 1 idle period; a single lesson gives 0.
      return Math.max(...places) - Math.min(...places) + 1 - places.length;
    });
    return {
      teacherId: accountIdOf(records, staffId),
      teacherName: fullName(records.staff.find(({ id }) => id === staffId)!),
      lessons: own.length,
      days,
      idlePeriods: total(idle),
    };
  }).sort((a, b) => (a.teacherName < b.teacherName ? -1 : 1));
  const spread = planWeek(school, yearId, bells, {
    maxPeriodsPerTeacherPerDay: 6,
    maxLessonsPerSubjectPerDay: 2,
    teacherDays: 'SPREAD',
  });
  return {
    teacherDays: total(teachers.map(({ days }) => days.length)),
    teacherDaysIfSpread: total(perTeacher(spread, (_, own) => daysOf(own).length)),
    idlePeriods: total(teachers.map(({ idlePeriods }) => idlePeriods)),
    teachers,
  };
}
