/*
 * Offers one published timetable under a fixed id and, within it, the week of the asking teacher.
 * The list route hands out the id that the week route then insists on. Lessons are matched by the
 * `personId` of the account, so somebody who teaches nothing gets a full grid of free cells.
 */
import { refuse, type Area } from '../area';
import { PERIODS, SCHOOL_DAYS, timetableOf } from '../data/timetable';

const PUBLISHED = 'published';

/** The one timetable of the year, and in it the week of the teacher who asks. */
const timetable: Area = school => {
  const { records, get } = school;
  get('/timetable', { can: 'timetable:view' }, ({ query }) => ({
    items:
      query.status && query.status !== 'PUBLISHED'
        ? []
        : [{ id: PUBLISHED, name: 'This year', status: 'PUBLISHED', academicYearId: records.years[0].id }],
  }));

  get('/timetable/:id/mine', { can: 'timetable:view' }, ({ account, params }) => {
    if (params.id !== PUBLISHED) refuse('NOT_FOUND', 'There is no such timetable.');
    const mine = timetableOf(school).filter(({ staffId }) => staffId === account.personId);
    // Every period gets a cell for every school day, lesson or not, so the grid has no gaps.
    // Without a lesson both lookups below find nothing and the cell's details become null.
    return {
      periods: PERIODS.map(period => ({
        ...period,
        cells: SCHOOL_DAYS.map(dayOfWeek => {
          const lesson = mine.find(entry => entry.periodId === period.id && entry.dayOfWeek === dayOfWeek);
          const section = records.sections.find(({ id }) => id === lesson?.sectionId);
          const subject = records.subjects.find(({ id }) => id === lesson?.subjectId);
          return {
            dayOfWeek,
            free: !lesson,
            subject: subject?.name ?? null,
            className: section?.name ?? null,
            room: lesson?.room ?? null,
          };
        }),
      })),
    };
  });
};

export default timetable;
