/*
 * Serves the timetable endpoints: it shows a week as a grid, plans a draft, edits its single
 * lessons and publishes it. Handlers that change a timetable fetch it through draftOf first, so
 * one that has left the draft state keeps its lessons. The two reading routes for a person and a
 * class pick out lessons and hand them to weekOf, which lays them on the bells. Slot edits build
 * their lesson in lessonFrom, which refuses a clash before anything is stored. Publishing runs
 * checkTimetable, archives what was in force for that year and then sets the new status.
 */
import { randomUUID } from 'node:crypto';
import { schoolClock } from '@/domain';
import { generateTimetableSchema, publishTimetableSchema, upsertSlotSchema } from '@/schemas';
import { fields, find, refuse, type Area } from '../../area';
import { fullName } from '../../data/people';
import { schoolDayOf } from '../../data/schoolDay';
import { planWeek, teachingOf, timetablesOf, type Lesson, type Timetable } from '../../data/timetable';
import { checkTimetable, teacherDays } from '../../data/timetableCheck';

/**
 * Looked up with dayOfWeek - 1, so day 1 is Monday and day 7 is Sunday.
 */
const DAYS = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'];
/**
 * Guards checking, planning, publishing and slot edits alike, while the reading routes ask for
 * timetable:view.
 */
const manager = ['timetable:manage', 'FULL'] as const;

/** The timetables of a year: who has which lesson when, and what is still missing. */
const timetables: Area = school => {
  const { records, now, get, post, patch, remove } = school;
  // Taken once when the area is set up, whereas timetablesOf is asked again on each request.
  const { bells, rooms } = schoolDayOf(school);
  const timetableOf = (id: string) => find(timetablesOf(school), id, 'timetable');
  const draftOf = (id: string) => {
    const timetable = timetableOf(id);
    if (timetable.status !== 'DRAFT') refuse('CONFLICT', 'Only a draft can be changed.');
    return timetable;
  };
  // Gives undefined when no bell schedule has that id. The callers differ in how they take it:
  // weekOf shows an empty week, generate refuses, and the checks pass it on to checkTimetable.
  const bellsOf = ({ bellsId }: Timetable) => bells.find(({ id }) => id === bellsId);

  // Keeps the lessons and the bell schedule's id out of the answer and renames yearId to
  // academicYearId, the name the list's filter uses too.
  const describe = ({ lessons: _, bellsId: __, yearId: academicYearId, ...timetable }: Timetable) => ({
    ...timetable,
    academicYearId,
  });

  /** The bells of a timetable, and what these lessons put between them. */
  const weekOf = (timetable: Timetable, lessons: readonly Lesson[]) => {
    // Without bells both lists are empty, so the grid comes out with no days and no periods
    // instead of failing.
    const { teachingDays = [], periods = [] } = bellsOf(timetable) ?? {};
    // The key joins period and day, so the lesson for period p1 on Wednesday sits under "p1 3".
    // Two lessons with one key would leave only the later one, which is why callers pass the
    // lessons of a single class or person.
    const inCell = new Map(lessons.map(lesson => [`${lesson.periodId} ${lesson.dayOfWeek}`, lesson]));
    return {
      timetable: describe(timetable),
      days: teachingDays.map(dayOfWeek => ({ dayOfWeek, name: DAYS[dayOfWeek - 1] })),
      periods: periods.map(period => ({
        ...period,
        cells: teachingDays.map(dayOfWeek => {
          const lesson = inCell.get(`${period.id} ${dayOfWeek}`);
          if (!lesson) return { dayOfWeek, free: true };
          return {
            dayOfWeek,
            free: false,
            slotId: lesson.id,
            subject: find(records.subjects, lesson.subjectId).name,
            teacher: fullName(find(records.staff, lesson.staffId)),
            className: find(records.sections, lesson.sectionId).name,
            room: lesson.room || null,
          };
        }),
      })),
    };
  };

  // A filter that is left out lets every timetable through, and two filters must both match.
  get('/timetable', { query: fields('academicYearId', 'status'), can: 'timetable:view' }, ({ query }) => ({
    items: timetablesOf(school)
      .filter(
        ({ yearId, status }) =>
          (!query.academicYearId || yearId === query.academicYearId) &&
          (!query.status || status === query.status),
      )
      .map(describe),
  }));

  get('/timetable/:id/mine', { can: 'timetable:view' }, ({ account, params }) => {
    // Lessons name a staff record, so the filter compares with the account's personId and not with
    // its own id. Somebody without lessons gets a week of free cells.
    const timetable = timetableOf(params.id);
    return weekOf(
      timetable,
      timetable.lessons.filter(({ staffId }) => staffId === account.personId),
    );
  });

  get('/timetable/:id/class/:sectionId', { can: 'timetable:view' }, ({ params }) => {
    const timetable = timetableOf(params.id);
    // Looking the class up first keeps an unknown id from passing for a class whose whole week is
    // free.
    const section = find(records.sections, params.sectionId, 'class');
    return weekOf(
      timetable,
      timetable.lessons.filter(({ sectionId }) => sectionId === section.id),
    );
  });

  get('/timetable/:id/check', { can: manager }, ({ params }) => {
    const timetable = timetableOf(params.id);
    return checkTimetable(school, timetable, bellsOf(timetable));
  });

  post(
    '/timetable/:id/generate',
    { can: manager, body: generateTimetableSchema },
    ({ params, body: { replaceExisting, ...rules } }) => {
      const timetable = draftOf(params.id);
      const day = bellsOf(timetable) ?? refuse('CONFLICT', 'This timetable has lost its bell schedule.');
      // With replaceExisting the plan starts from nothing, otherwise the present lessons are
      // handed to planWeek as standing. Either way its result becomes the whole list.
      const standing = replaceExisting ? [] : timetable.lessons;
      timetable.lessons = planWeek(school, timetable.yearId, day, rules, standing);
      // Adds up the weekly periods of all teaching in the year: entries of 5, 4 and 3 ask for 12.
      // It is reported beside the length of the whole new list, not beside the number of lessons
      // added.
      const requested = teachingOf(school, timetable.yearId).reduce(
        (sum, { periodsPerWeek }) => sum + periodsPerWeek,
        0,
      );
      return {
        report: { lessonsPlaced: timetable.lessons.length, lessonsRequested: requested },
        week: teacherDays(school, timetable, day),
      };
    },
  );

  post(
    '/timetable/:id/publish',
    { can: manager, reason: true, body: publishTimetableSchema },
    ({ params, body }) => {
      const timetable = draftOf(params.id);
      const { ready, clashes } = checkTimetable(school, timetable, bellsOf(timetable));
      // A clash stops publishing outright, while a shortfall stops it only until the caller
      // accepts it.
      if (clashes.length) refuse('CONFLICT', clashes[0]);
      if (!ready && !body.acceptShortfall) refuse('CONFLICT', 'Some subjects are short of periods.');
      // Runs after all the refusals, so a failed attempt leaves the published timetable in force.
      // The one being published is still a draft here and is skipped.
      for (const other of timetablesOf(school)) {
        if (other.status === 'PUBLISHED' && other.yearId === timetable.yearId) other.status = 'ARCHIVED';
      }
      timetable.status = 'PUBLISHED';
      // The date is the one at the school, which can differ from the UTC date: 22:30 UTC is
      // already the next day three hours further east.
      timetable.effectiveFrom = schoolClock(records.school.timezone, now()).date;
    },
  );

  /** The lesson as it was sent, unless it puts somebody or something in two places at once. */
  const lessonFrom = (timetable: Timetable, body: any, replaced?: Lesson): Omit<Lesson, 'id'> => {
    const { sectionId, subjectId, bellPeriodId: periodId, dayOfWeek } = body;
    const section = find(records.sections, sectionId, 'class');
    // The body names the teacher by account, so the lookup goes from the account over its personId
    // to the staff record, whose id the lesson keeps.
    const { personId } = find(records.accounts, body.teacherId ?? '', 'teacher');
    const staffId = find(records.staff, personId ?? '', 'teacher').id;
    const room = body.roomId ? find(rooms, body.roomId, 'room').name : '';
    // Whatever else happens in the same period on the same day. The lesson being replaced is left
    // out, or an edit that keeps its teacher or room would clash with itself.
    const atOnce = timetable.lessons.filter(
      lesson => lesson !== replaced && lesson.periodId === periodId && lesson.dayOfWeek === dayOfWeek,
    );
    const classOf = (lesson: Lesson) => find(records.sections, lesson.sectionId);
    const withTeacher = atOnce.find(lesson => lesson.staffId === staffId);
    if (withTeacher) {
      const name = fullName(find(records.staff, staffId));
      refuse('TEACHER_DOUBLE_BOOKED', `${name} teaches ${classOf(withTeacher).name} then.`);
    }
    // Lessons keep the name of a room, so the campus is compared too: the same name on another
    // campus is no clash. Lessons without a room do not clash over one.
    const inRoom = atOnce.find(
      lesson => room && lesson.room === room && classOf(lesson).campusId === section.campusId,
    );
    if (inRoom) refuse('ROOM_DOUBLE_BOOKED', `${room} is taken by ${classOf(inRoom).name} then.`);
    if (atOnce.some(lesson => lesson.sectionId === sectionId)) {
      refuse('STUDENT_SCHEDULE_CONFLICT', `${section.name} has another lesson then.`);
    }
    return { sectionId, subjectId, staffId, periodId, dayOfWeek, room };
  };

  post('/timetable/:id/slots', { can: manager, body: upsertSlotSchema }, ({ params, body }) => {
    const timetable = draftOf(params.id);
    // The lesson is built before push runs, so a refusal leaves the list as it was.
    timetable.lessons.push({ id: randomUUID(), ...lessonFrom(timetable, body) });
  });

  patch('/timetable/:id/slots/:slotId', { can: manager, body: upsertSlotSchema }, ({ params, body }) => {
    const timetable = draftOf(params.id);
    const lesson = find(timetable.lessons, params.slotId, 'lesson');
    // Writes over the same object. The result of lessonFrom has no id, so the lesson keeps the one
    // it had.
    Object.assign(lesson, lessonFrom(timetable, body, lesson));
  });

  remove('/timetable/:id/slots/:slotId', { can: manager }, ({ params }) => {
    const timetable = draftOf(params.id);
    const lesson = find(timetable.lessons, params.slotId, 'lesson');
    timetable.lessons = timetable.lessons.filter(other => other !== lesson);
  });
};

export default timetables;
