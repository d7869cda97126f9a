/*
 * Checks the timetable schemas with pairs of input and exact result, where issues are listed in
 * the order in which they are raised. The bell schedule has the most cases because its rules
 * compare periods with each other. The others pin defaults, the tidying of day lists and the
 * fields that a change may carry.
 */
import { reads } from './testing';
import {
  createBellScheduleSchema,
  createRoomSchema,
  generateTimetableSchema,
  teacherConstraintSchema,
  updateRoomSchema,
} from './timetable';

const ID = '7d9f3c1a-52b4-4e0f-9a6d-0c8b1e2f3a4d';
const schedule = { branchId: ID, name: 'Mornings' };
/**
 * The label comes from the sequence, so names such as P3 in the expected messages show which
 * period was meant.
 */
const period = (sequence: number, startsAt: string, endsAt: string, kind = 'LESSON') => ({
  sequence,
  label: `P${sequence}`,
  startsAt,
  endsAt,
  kind,
});
/**
 * The second period starts at the minute the first one ends, which must not count as an overlap.
 */
const day = [period(1, '08:00', '08:40'), period(2, '08:40', '09:20')];

// In the third case P3 is sent first but reported at index 1, because periods are sorted by
// sequence before they are compared. In the last, '24:00' sorts before '7:30' as text, so the
// order rule fires besides the two format issues.
reads('a bell schedule', createBellScheduleSchema, [
  [
    { ...schedule, periods: day },
    { ...schedule, periods: day, teachingDays: [1, 2, 3, 4, 5], isDefault: false },
  ],
  [
    { ...schedule, teachingDays: [1, 2, 2], periods: [day[0], day[0]] },
    [
      'teachingDays: A teaching day is listed twice',
      'periods: Two periods share the same position in the day',
      'periods.1.startsAt: P1 starts before P1 has finished',
    ],
  ],
  [
    {
      ...schedule,
      periods: [period(3, '09:00', '09:00', 'LUNCH'), period(2, '08:40', '09:20', 'BREAK')],
    },
    [
      'periods.1.endsAt: P3 ends before it starts',
      'periods.1.startsAt: P3 starts before P2 has finished',
      'periods: A school day needs at least one lesson period',
    ],
  ],
  [
    { ...schedule, periods: [period(1, '7:30', '24:00')] },
    [
      'periods.0.startsAt: Use a 24-hour time such as 08:15',
      'periods.0.endsAt: Use a 24-hour time such as 08:15',
      'periods.0.endsAt: P1 ends before it starts',
    ],
  ],
]);

// Eight entries are refused although they all name the same day: the length is checked before
// repeats are removed.
reads('a room', createRoomSchema, [
  [
    { branchId: ID, code: 'lab-1', name: 'Lab', availableDays: [5, 1, 5] },
    { branchId: ID, code: 'LAB-1', name: 'Lab', availableDays: [1, 5], kind: 'CLASSROOM', capacity: 40 },
  ],
  [
    { branchId: ID, code: 'lab-1', name: 'Lab', availableDays: [1, 1, 1, 1, 1, 1, 1, 1] },
    ['availableDays: Too big: expected array to have <=7 items'],
  ],
]);
// The branch id is dropped without an error, and no default such as capacity 40 appears.
reads('a changed room', updateRoomSchema, [
  [{ branchId: ID, isActive: false }, { isActive: false }],
  [{ availableDays: [3, 2] }, { availableDays: [2, 3] }],
]);

const teacher = { academicYearId: ID, teacherId: ID };
reads('a constraint', teacherConstraintSchema, [
  [
    { ...teacher, dayOfWeek: 5 },
    { ...teacher, dayOfWeek: 5, kind: 'UNAVAILABLE' },
  ],
  [
    { ...teacher, dayOfWeek: null },
    [
      'dayOfWeek: Say which day, which period, or both — blocking every period of every day is not a constraint',
    ],
  ],
]);

reads('a generation', generateTimetableSchema, [
  [
    {},
    {
      maxPeriodsPerTeacherPerDay: 6,
      maxLessonsPerSubjectPerDay: 2,
      replaceExisting: false,
      teacherDays: 'COMPACT',
    },
  ],
]);
