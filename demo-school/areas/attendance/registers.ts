/*
 * Opens and saves the registers of the classes and handles requests to correct a submitted one. A
 * register takes marks until it is submitted; after that a mark changes through a correction,
 * which one person asks for and another decides. Registers are shared attendance state, while the
 * corrections live in an array of this area. A correction holds the register object itself, so an
 * approval writes straight into it. When the area is set up, it also lays out some requests for
 * the last school day.
 */
import { randomUUID } from 'node:crypto';
import { resolveGrant, type ApprovalStatus, type AttendanceStatus } from '@/domain';
import {
  openRegisterSchema,
  requestCorrectionSchema,
  reviewCorrectionSchema,
  saveRegisterSchema,
} from '@/schemas';
import { fields, find, refuse, type Area } from '../../area';
import { attendanceOf, type Register } from '../../data/attendance';
import { classesOf } from '../../data/classes';
import { daysAfter } from '../../data/moments';
import { fullName } from '../../data/people';
import { pupilsOf } from '../../data/pupils';
import { SCHOOL_DAYS } from '../../data/timetable';

interface Correction {
  id: string;
  /**
   * The live register and not a copy, since an approval changes the mark inside it.
   * `describeCorrection` takes it out of the reply and sends the date and class name instead.
   */
  register: Register;
  studentId: string;
  /**
   * The mark as it stood when the correction was asked for; it stays as it is when the mark itself
   * changes.
   */
  fromStatus: AttendanceStatus;
  toStatus: AttendanceStatus;
  reason: string;
  status: ApprovalStatus;
  requestedById: string;
  requestedAt: string;
}

/** The registers of the classes, and what people ask to have corrected in them. */
const attendance: Area = school => {
  const { records, now, get, post } = school;
  const { closureOn, open, opened, rosterOf } = attendanceOf(school);
  const corrections: Correction[] = [];

  // Later spreads win in a roster row: the status starts as null, some pupils get a time from the
  // gate, and a saved mark overrides both. Places 4, 13 and 22 get 07:44:15, 07:53:15 and
  // 07:42:15; the remainder of 20 keeps the minutes between 40 and 59.
  const describeRegister = (register: Register) => ({
    session: { id: register.id, status: register.status },
    section: { name: find(records.sections, register.sectionId).name },
    roster: rosterOf(register).map((pupil, place) => ({
      studentId: pupil.id,
      name: fullName(pupil),
      studentNumber: pupil.studentNumber,
      photoUrl: pupil.photoUrl,
      status: null,
      // Some pupils held their card to the reader at the gate, which tells the time to the second.
      ...(place % 9 === 4 && { arrivedAt: `07:${40 + (place % 20)}:15` }),
      ...register.marks.get(pupil.id),
    })),
  });

  post(
    '/attendance/registers',
    { can: 'attendance:create', body: openRegisterSchema },
    ({ account, body }) => {
      // Checked before `open`, so nobody opens a register for a class that isn't theirs.
      if (!classesOf(records, account).some(({ id }) => id === body.sectionId)) {
        refuse('FORBIDDEN', 'This is not one of your classes.');
      }
      return describeRegister(open(body.sectionId, body.sessionDate));
    },
  );

  post(
    '/attendance/registers/:id',
    { can: 'attendance:create', body: saveRegisterSchema },
    ({ params, body }) => {
      const register = find(opened(), params.id, 'register');
      if (register.status === 'SUBMITTED') {
        refuse('ATTENDANCE_ALREADY_MARKED', 'This register was submitted. Ask for a correction instead.');
      }
      for (const { studentId, status, arrivedAt } of body.marks) {
        // A pupil marked before keeps the record's id, because corrections refer to a mark by it.
        const recordId = register.marks.get(studentId)?.recordId ?? randomUUID();
        // The mark is replaced whole, so an earlier arrival time goes unless it is sent again. The
        // key is left out when there is no time; an undefined one would wipe out the gate's time
        // in the roster.
        register.marks.set(studentId, { recordId, status, ...(arrivedAt && { arrivedAt }) });
      }
      // Comes after the marks and applies only when asked, so a register can be saved several
      // times before it is closed.
      if (body.submit) register.status = 'SUBMITTED';
      return describeRegister(register);
    },
  );

  const describeCorrection = ({ register, studentId, ...correction }: Correction) => {
    const { firstName, lastName, studentNumber } = find(records.pupils, studentId);
    return {
      ...correction,
      record: {
        student: { firstName, lastName, studentNumber },
        session: {
          sessionDate: register.date,
          section: { name: find(records.sections, register.sectionId).name },
        },
      },
    };
  };

  // Those who decide see every request, the others their own.
  get(
    '/attendance/corrections',
    { query: fields('status'), can: 'attendance:view' },
    ({ account, query }) => {
      // Anything less than a FULL grant, after the account's own overrides, shows just the
      // requests that the account made.
      const decides =
        resolveGrant(account.roles, account.permissionOverrides, 'attendance:approve') === 'FULL';
      return {
        items: corrections
          .filter(({ status }) => !query.status || status === query.status)
          .filter(({ requestedById }) => decides || requestedById === account.id)
          .map(describeCorrection),
      };
    },
  );

  post(
    '/attendance/corrections',
    { can: 'attendance:update', body: requestCorrectionSchema },
    ({ account, body }) => {
      // The request names only the record's id, so the opened registers are searched for it. The
      // key of the map then tells which pupil the mark belongs to.
      for (const register of opened()) {
        for (const [studentId, { recordId, status }] of register.marks) {
          if (recordId !== body.recordId) continue;
          const correction: Correction = {
            id: randomUUID(),
            register,
            studentId,
            fromStatus: status,
            toStatus: body.toStatus,
            reason: body.reason,
            status: 'PENDING',
            requestedById: account.id,
            requestedAt: now().toISOString(),
          };
          // Put in front, so the newest request heads the list.
          corrections.unshift(correction);
          return describeCorrection(correction);
        }
      }
      return refuse('NOT_FOUND', 'There is no such mark.');
    },
  );

  post(
    '/attendance/corrections/:id/review',
    { can: ['attendance:approve', 'FULL'], body: reviewCorrectionSchema },
    ({ account, params, body, reason }) => {
      const correction = find(corrections, params.id, 'correction');
      // These checks come before any change: a reason is required, nobody decides their own
      // request, and a request is decided once.
      if (!reason) refuse('REASON_REQUIRED', 'Say why.');
      if (correction.requestedById === account.id) refuse('FORBIDDEN', 'Somebody else has to decide this.');
      if (correction.status !== 'PENDING') refuse('CONFLICT', 'Somebody has decided this already.');
      correction.status = body.decision;
      if (body.decision === 'APPROVED') {
        // The mark is looked up again by pupil, as saving a register puts a new object in the map.
        // It is there because the request was made from it and marks are not deleted here. A
        // rejection leaves the mark alone.
        correction.register.marks.get(correction.studentId)!.status = correction.toStatus;
      }
      return describeCorrection(correction);
    },
  );

  // What the last school day left behind: requests in every state.
  let date = daysAfter(now(), -1);
  // Steps back from yesterday over closures and days without lessons. If lessons ran from Monday
  // to Friday, a Monday would lead to the Friday before. The weekday is read in UTC, so the
  // machine's time zone can't shift it.
  while (closureOn(date) || !SCHOOL_DAYS.includes(new Date(date).getUTCDay())) date = daysAfter(date, -1);
  for (const [sectionName, place, fromStatus, toStatus, status, by, reason] of YESTERDAYS_REQUESTS) {
    const section = records.sections.find(({ name }) => name === sectionName)!;
    const pupils = pupilsOf(records, section.id);
    const register = open(section.id, date);
    register.status = 'SUBMITTED';
    // The mark has to agree with the request: approved ones show the new status already, so place
    // 30 in 9A is SICK, while pending and rejected ones keep the old, so place 8 in 10A is LATE.
    register.marks.set(pupils[place].id, {
      recordId: randomUUID(),
      status: status === 'APPROVED' ? toStatus : fromStatus,
    });
    // The @ is part of the search, so `teacher` doesn't match `teacher2`. Each request is dated
    // 0.8 of a day, or 19.2 hours, before the area was set up.
    corrections.push({
      id: randomUUID(),
      register,
      studentId: pupils[place].id,
      fromStatus,
      toStatus,
      reason,
      status,
      requestedById: records.accounts.find(({ email }) => email.startsWith(`${by}@`))!.id,
      requestedAt: new Date(now().getTime() - 0.8 * DAY).toISOString(),
    });
  }
};

export default attendance;

/**
 * A day in milliseconds, 86,400,000. This and the table below may stand after the area because
 * they are read when it runs, once the module has loaded.
 */
const DAY = 24 * 60 * 60_000;

/**
 * `place` counts from 0 in the class's list of pupils, so 9A needs at least 31 pupils and 10A at
 * least 9. `by` is the part of an account's email before the @, and an account must exist for it.
 */
const YESTERDAYS_REQUESTS: readonly [
  sectionName: string,
  place: number,
  from: AttendanceStatus,
  to: AttendanceStatus,
  status: ApprovalStatus,
  by: string,
  reason: string,
][] = [
  [
    '10A',
    3,
    'ABSENT',
    'LATE',
    'PENDING',
    'teacher2',
    'Came during the first lesson, the bus had broken down.',
  ],
  ['9A', 11, 'PRESENT', 'EARLY_DEPARTURE', 'PENDING', 'teacher', 'Was taken to the clinic at eleven.'],
  [
    '9A',
    24,
    'ABSENT',
    'EXCUSED',
    'PENDING',
    'principal',
    'The family had told the office about the funeral.',
  ],
  ['9A', 30, 'ABSENT', 'SICK', 'APPROVED', 'teacher', 'Brought a note from the health centre.'],
  ['10A', 8, 'LATE', 'PRESENT', 'REJECTED', 'teacher2', 'Says that the gate was still open.'],
];
