/*
 * Keeps the bell schedules, rooms and teacher constraints that timetables are built on. The three
 * lists are shared through `schoolDayOf` and changed in place, so the routes must not swap them
 * for new arrays. Callers speak of branches and teacher accounts while the records hold campuses
 * and staff ids, and each route translates on the way in and out.
 */
import { randomUUID } from 'node:crypto';
import {
  createBellScheduleSchema,
  createRoomSchema,
  teacherConstraintSchema,
  updateRoomSchema,
} from '@/schemas';
import { change, fields, find, refuse, type Area } from '../../area';
import { accountIdOf } from '../../data/accounts';
import { schoolDayOf, type BellSchedule, type Room } from '../../data/schoolDay';
import { timetablesOf } from '../../data/timetable';

const manager = 'timetable:manage';

/** What timetables are made from: bells, rooms, and when teachers cannot come. */
const schoolDay: Area = school => {
  const { records, get, post, patch, remove } = school;
  const { bells, rooms, unavailable } = schoolDayOf(school);
  // `find` has to stop an unknown id before `splice` is reached: `indexOf` would give -1, and
  // `splice(-1, 1)` removes the last entry instead of none.
  const drop = <T extends { id: string }>(from: T[], id: string, what: string) =>
    from.splice(from.indexOf(find(from, id, what)), 1)[0];

  // A period's number is not stored but follows from its place in the list, starting at 1.
  get('/timetable/bell-schedules', { query: fields('branchId'), can: 'timetable:view' }, ({ query }) => ({
    items: bells
      .filter(({ campusId }) => !query.branchId || campusId === query.branchId)
      .map(({ campusId: branchId, ...schedule }) => ({
        ...schedule,
        branchId,
        periods: schedule.periods.map((period, index) => ({ ...period, sequence: index + 1 })),
      })),
  }));
  post(
    '/timetable/bell-schedules',
    { can: manager, body: createBellScheduleSchema },
    ({ body: { branchId: campusId, periods, ...schedule } }) => {
      // The periods are sorted in a copy and their numbers then dropped, since the order alone
      // keeps them. Periods sent as 10, 30 and 20 are stored in the order 10, 20, 30 and read back
      // as 1, 2, 3.
      const added: BellSchedule = {
        ...schedule,
        id: randomUUID(),
        campusId,
        periods: [...periods]
          .sort((a, b) => a.sequence - b.sequence)
          .map(({ sequence: _, ...period }) => ({ id: randomUUID(), ...period })),
      };
      // A campus has at most one default. The others are cleared before the new schedule joins the
      // list, or it would clear itself as well.
      for (const other of bells) if (added.isDefault && other.campusId === campusId) other.isDefault = false;
      bells.push(added);
    },
  );
  remove('/timetable/bell-schedules/:id', { can: manager }, ({ params }) => {
    const { id } = drop(bells, params.id, 'bell schedule');
    // Lessons hang on the periods of their bells, so a timetable that used this schedule loses all
    // its lessons but stays itself.
    for (const timetable of timetablesOf(school)) if (timetable.bellsId === id) timetable.lessons = [];
  });

  const describeRoom = ({ campusId: branchId, ...room }: Room) => ({ ...room, branchId });
  // Room codes are unique within a campus, not across the school. `but` is the room being edited,
  // which may keep its own code.
  const refuseTaken = (campusId: string, code: string | undefined, but?: Room) => {
    if (rooms.some(room => room !== but && room.campusId === campusId && room.code === code)) {
      refuse('CONFLICT', `This campus has a room ${code} already.`);
    }
  };
  get('/timetable/rooms', { query: fields('branchId'), can: 'timetable:view' }, ({ query }) => ({
    items: rooms.filter(({ campusId }) => !query.branchId || campusId === query.branchId).map(describeRoom),
  }));
  post(
    '/timetable/rooms',
    { can: manager, body: createRoomSchema },
    ({ body: { branchId: campusId, ...room } }) => {
      refuseTaken(campusId, room.code);
      rooms.push({ id: randomUUID(), campusId, ...room });
    },
  );
  patch('/timetable/rooms/:id', { can: manager, body: updateRoomSchema }, ({ params, body }) => {
    const room = find(rooms, params.id, 'room');
    // Checked before the change is made, so a refused edit leaves the room as it was.
    refuseTaken(room.campusId, body.code, room);
    change(room, body);
  });

  get('/timetable/constraints', { query: fields('academicYearId'), can: 'timetable:view' }, ({ query }) => ({
    items: unavailable
      .filter(({ yearId }) => yearId === query.academicYearId)
      .map(({ staffId, periodId: bellPeriodId, yearId: academicYearId, ...wish }) => ({
        ...wish,
        academicYearId,
        bellPeriodId,
        teacherId: accountIdOf(records, staffId),
      })),
  }));
  post('/timetable/constraints', { can: manager, body: teacherConstraintSchema }, ({ body }) => {
    // The caller names an account, but the entry is kept under the staff id behind it; the list
    // route turns it back. A day or period that was left out is stored as null.
    const { personId } = find(records.accounts, body.teacherId, 'teacher');
    unavailable.push({
      id: randomUUID(),
      yearId: body.academicYearId,
      staffId: find(records.staff, personId ?? '', 'teacher').id,
      dayOfWeek: body.dayOfWeek ?? null,
      periodId: body.bellPeriodId ?? null,
      kind: body.kind,
      reason: body.reason,
    });
  });
  remove('/timetable/constraints/:id', { can: manager }, ({ params }) => {
    drop(unavailable, params.id, 'entry');
  });
};

export default schoolDay;
