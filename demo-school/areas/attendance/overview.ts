/*
 * Answers how well the school attends, for one day, for each pupil and for pupils who give cause
 * for concern, and keeps the days declared closed. The figures come from the shared attendance
 * state and are limited to the classes the account may see. `standings` feeds both the plain list
 * and the chronic one, which adds the reasons from `reasonsFor` and drops pupils without any.
 */
import { randomUUID } from 'node:crypto';
import {
  ABSENTEEISM_DEFAULTS,
  absenteeismRiskFor,
  ATTENDANCE_PRESENT_STATUSES,
  schoolClock,
  type AbsenteeismRisk,
} from '@/domain';
import { absenteeismQuerySchema, attendanceSummaryQuerySchema, schoolClosureSchema } from '@/schemas';
import { fields, find, refuse, type Area } from '../../area';
import type { Account } from '../../data/accounts';
import { attendanceOf, isAbsent } from '../../data/attendance';
import { classesOf } from '../../data/classes';
import { daysAfter } from '../../data/moments';
import { fullName } from '../../data/people';
import { pupilsOf, type Pupil } from '../../data/pupils';

/** How the whole school comes to its lessons, and the days on which nobody is expected. */
const overview: Area = school => {
  const { records, now, get, post, remove } = school;
  const attendance = attendanceOf(school);
  const { closures } = attendance;
  const thresholds = ABSENTEEISM_DEFAULTS;

  get(
    '/attendance/day',
    { query: fields('date', 'academicYearId'), can: 'attendance:view' },
    ({ account, query }) => {
      // On a day without school no class is expected, so the totals are 0, the percentage is null
      // and no class is reported as unmarked.
      const isExpected = attendance.isSchoolDay(query.date);
      const classes = isExpected ? classesOf(records, account) : [];
      // A register that was opened but not submitted counts as unmarked, like one that doesn't
      // exist. `flatMap` adds the register itself or, for an empty array, nothing.
      const taken = classes.flatMap(({ id }) => {
        const register = attendance.registerOn(id, query.date);
        return register?.status === 'SUBMITTED' ? register : [];
      });
      const marks = taken.flatMap(register => [...register.marks.values()]);
      const present = marks.filter(({ status }) => ATTENDANCE_PRESENT_STATUSES.includes(status)).length;
      // The expected pupils are the marks in submitted registers, not everybody enrolled, so
      // classes still missing don't lower the percentage. It is rounded to one decimal: 37 of 41
      // gives 902 after rounding, then 90.2. Null avoids dividing by zero.
      return {
        classesMarked: taken.length,
        classesTotal: classes.length,
        studentsPresent: present,
        studentsExpected: marks.length,
        attendancePercent: marks.length ? Math.round((present / marks.length) * 1000) / 10 : null,
        unmarked: classes
          .filter(({ id }) => !taken.some(({ sectionId }) => sectionId === id))
          .map(({ id, name }) => ({ id, name, enrolledCount: pupilsOf(records, id).length })),
      };
    },
  );

  /** The pupils somebody may see, the least often present first. */
  const standings = (account: Account, sectionId?: string) =>
    classesOf(records, account)
      .filter(({ id }) => !sectionId || id === sectionId)
      .flatMap(({ id, name }) =>
        pupilsOf(records, id).map(pupil => {
          const standing = attendance.standingOf(pupil);
          const risk: AbsenteeismRisk = absenteeismRiskFor(standing.attendancePercent, thresholds);
          const { enrolmentId, studentNumber } = pupil;
          const who = {
            enrollmentId: enrolmentId,
            name: fullName(pupil),
            studentNumber,
            sectionName: name,
          };
          // The pupil travels beside the entry because `reasonsFor` needs it; the replies are made
          // from the entry.
          return { pupil, entry: { ...who, ...standing, risk } };
        }),
      )
      .sort((a, b) => a.entry.attendancePercent - b.entry.attendancePercent);

  get(
    '/attendance/standings',
    { can: 'attendance:view', query: attendanceSummaryQuerySchema },
    ({ account, query }) => ({
      items: standings(account, query.sectionId).map(({ entry }) => entry),
    }),
  );

  /** Why a pupil is on the list of those to look after; nothing for all others. */
  const reasonsFor = (pupil: Pupil, percent: number) => {
    // Today is taken in the school's own time zone, which can be a different date from the one in
    // UTC.
    const { date } = schoolClock(records.school.timezone, now());
    // Today belongs to the window, hence the 1: a window of 30 days would begin 29 days back. Days
    // without a mark and closed days are dropped.
    const days = attendance
      .daysOf(pupil, daysAfter(date, 1 - thresholds.windowDays), date)
      .filter(({ mark, closure }) => mark && !closure);
    const absences = days.filter(isAbsent).length;
    let inARow = 0;
    let longest = 0;
    // Finds the longest run of absences; a day present sets the count back to 0. As unmarked days
    // are gone already, absences on a Friday and the next Monday make 2 in a row. The days must
    // come in order of date.
    for (const day of days) {
      inARow = isAbsent(day) ? inARow + 1 : 0;
      longest = Math.max(longest, inARow);
    }
    // A condition that fails leaves false in the array, which the filter takes out. An empty
    // result means the pupil isn't listed.
    return [
      percent < thresholds.lowRiskPercent && `At school on ${percent}% of the days`,
      absences >= thresholds.absencesInWindow &&
        `${absences} absences in the last ${thresholds.windowDays} days`,
      longest >= thresholds.consecutiveDays && `${longest} days in a row`,
    ].filter(reason => reason !== false);
  };

  get(
    '/attendance/chronic',
    { can: 'attendance:view', query: absenteeismQuerySchema },
    ({ account, query }) => {
      const flagged = standings(account, query.sectionId).flatMap(({ pupil, entry }) => {
        const reasons = reasonsFor(pupil, entry.attendancePercent);
        const isMeant = !query.risk || query.risk === entry.risk;
        return reasons.length && isMeant ? { ...entry, studentId: pupil.id, reasons } : [];
      });
      // The total is counted before the list is cut to `take`, so it can exceed the number of
      // items sent.
      return { total: flagged.length, thresholds, items: flagged.slice(0, query.take) };
    },
  );

  // Latest day first. `toSorted` makes a copy, so the order of the shared array stays untouched.
  get('/attendance/closures', { can: 'attendance:view' }, () => ({
    items: closures.toSorted((a, b) => (a.date < b.date ? 1 : -1)),
  }));

  post(
    '/attendance/closures',
    { can: ['attendance:manage', 'FULL'], body: schoolClosureSchema },
    ({ body: { date, kind, reason } }) => {
      // A date can be declared once; a second closure for it is refused before anything is added.
      if (attendance.closureOn(date)) refuse('CONFLICT', 'This day is declared already.');
      const closure = { id: randomUUID(), date, kind, reason };
      closures.push(closure);
      return closure;
    },
  );

  remove('/attendance/closures/:id', { can: ['attendance:manage', 'FULL'] }, ({ params }) => {
    // The array belongs to the attendance state, so it is changed in place; a new array assigned
    // here would be known only to this area.
    closures.splice(closures.indexOf(find(closures, params.id, 'declared day')), 1);
  });
};

export default overview;
