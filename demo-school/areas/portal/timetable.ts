/*
 * Lays out the week of the child's class as one flat list of slots. The lessons of the section are
 * picked once, then each school day is crossed with the periods, and a period without a lesson
 * becomes a slot of nulls.
 */
import { find, type Area } from '../../area';
import { childOf } from '../../data/pupils';
import { PERIODS, SCHOOL_DAYS, timetableOf } from '../../data/timetable';

/** What is to be brought along, by subject. */
const NOTES: Partial<Record<string, string>> = { PE: 'Bring your sports shoes' };

/** The week of a child's class. */
const timetable: Area = school => {
  const { records, get } = school;

  get('/portal/children/:id/timetable', { can: 'student:view' }, ({ account, params }) => {
    const { sectionId } = childOf(records, account, params.id);
    const section = records.sections.find(({ id }) => id === sectionId);
    const lessons = timetableOf(school).filter(lesson => lesson.sectionId === sectionId);

    // The id joins day and period, as '2-' and the period's id, and sequence counts from 1 in the
    // order of PERIODS.
    const slotOf = (dayOfWeek: number, period: (typeof PERIODS)[number], sequence: number) => {
      const slot = { id: `${dayOfWeek}-${period.id}`, dayOfWeek, period: { ...period, sequence } };
      const lesson = lessons.find(each => each.dayOfWeek === dayOfWeek && each.periodId === period.id);
      if (!lesson) return { ...slot, subject: null, teacherName: null, room: null, note: null };
      const { firstName, middleName } = find(records.staff, lesson.staffId);
      const { name, code } = find(records.subjects, lesson.subjectId);
      return {
        ...slot,
        subject: { name },
        teacherName: `${firstName} ${middleName}`,
        room: lesson.room ? { name: lesson.room } : null,
        note: NOTES[code] ?? null,
      };
    };
    /** A day ends with its last lesson. */
    const dayOf = (dayOfWeek: number) => {
      const slots = PERIODS.map((period, index) => slotOf(dayOfWeek, period, index + 1));
      // Free periods between lessons stay, later ones go: with lessons in periods 1 and 3 the last
      // index is 2 and three slots remain. Without lessons findLastIndex gives -1, so slice(0, 0)
      // leaves the day out.
      return slots.slice(0, slots.findLastIndex(({ subject }) => subject) + 1);
    };
    return { section: section ? { name: section.name } : null, slots: SCHOOL_DAYS.flatMap(dayOf) };
  });
};

export default timetable;
