/*
 * Builds a school's kinds of leave and a set of sample requests, and counts working days. The days
 * in the samples are relative to the school's present day, so they keep their distance from it
 * whenever the school starts. Requests and kinds meet by id, which both sides derive from the same
 * code.
 */
import { employeesOf } from './employees';
import { idOf } from './ids';
import { daysAfter } from './moments';
import { perSchool } from './perSchool';

export interface LeaveType {
  id: string;
  name: string;
  code: string;
  daysPerYear: number;
  isPaid: boolean;
  carriesOver: boolean;
  needsEvidence: boolean;
}

export interface LeaveRequest {
  id: string;
  staffId: string;
  typeId: string;
  startsOn: string;
  endsOn: string;
  reason: string;
  status: 'REQUESTED' | 'APPROVED' | 'REFUSED' | 'CANCELLED' | 'TAKEN';
  decisionNote?: string;
}

/**
 * What rest names wins over the defaults, since it is spread last.
 */
const type = (code: string, name: string, daysPerYear: number, rest: Partial<LeaveType> = {}): LeaveType => ({
  id: idOf('leave type', code),
  name,
  code,
  daysPerYear,
  isPaid: true,
  carriesOver: false,
  needsEvidence: false,
  ...rest,
});

/** Who asked, for what, from which day on and for how many; then why, and what was said to it. */
const ASKED: readonly [
  member: number,
  code: string,
  from: number,
  days: number,
  reason: string,
  status: LeaveRequest['status'],
  note?: string,
][] = [
  [21, 'ANNUAL', 6, 5, 'My sister’s wedding in Hawassa.', 'REQUESTED'],
  [25, 'SICK', -1, 2, 'Fever; the doctor’s note follows.', 'REQUESTED'],
  [19, 'UNPAID', 13, 2, 'My house is being repaired.', 'APPROVED', 'Hiwot takes your lessons.'],
  [30, 'ANNUAL', 20, 10, 'A journey to my parents.', 'REFUSED', 'The exams are in that week.'],
  [58, 'UNPAID', -8, 3, 'The harvest at home.', 'APPROVED'],
  [24, 'MATERNITY', -20, 120, 'Our second child.', 'APPROVED'],
  [19, 'ANNUAL', -40, 3, 'A family visit.', 'TAKEN'],
  [33, 'SICK', -50, 1, 'A tooth had to go.', 'CANCELLED'],
];

/** The kinds of leave and everything that was asked for, the newest first. */
export const leaveOf = perSchool(school => {
  const employees = employeesOf(school);
  const types = [
    type('ANNUAL', 'Annual leave', 16, { carriesOver: true }),
    type('SICK', 'Sick leave', 30, { needsEvidence: true }),
    type('MATERNITY', 'Maternity leave', 120),
    type('UNPAID', 'Personal leave', 0, { isPaid: false }),
  ];
  // The last day counts too: 5 days from 6 run from the sixth day ahead to the tenth. Ids follow
  // the position in ASKED, so a row put in between gives the later ones other ids. The highest
  // member number, 58, needs at least 59 employees.
  const requests = ASKED.map(
    ([member, code, from, days, reason, status, decisionNote], index): LeaveRequest => ({
      id: idOf('leave', index),
      staffId: employees[member].id,
      typeId: idOf('leave type', code),
      startsOn: daysAfter(school.now(), from),
      endsOn: daysAfter(school.now(), from + days - 1),
      reason,
      status,
      decisionNote,
    }),
  );
  return { types, requests };
});

/** How many days from Monday to Friday lie between two, both included. */
export function workingDaysBetween(from: string, to: string): number {
  let count = 0;
  // Days as year-month-day text compare in order of time; with from after to, the count stays 0.
  for (let day = from; day <= to; day = daysAfter(day, 1)) {
    // Sunday is 0 and Saturday 6, and both leave 0 when divided by 6; Friday to Monday counts 2.
    if (new Date(day).getUTCDay() % 6) count++;
  }
  return count;
}
