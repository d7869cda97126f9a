/*
 * Checks the pure functions behind a register: reading recorded marks, building what a save sends,
 * counting, and the effect of a tap. One small roster serves the first three, and the last test
 * pins the lookup of marks.
 */
import { expect, it } from 'vitest';
import { statusOf } from '@/features/attendance/marks';
import {
  afterTap,
  marksToSend,
  recordedMarks,
  tallyOf,
  type RosterEntry,
} from '@/features/attendance/register';

const pupil = (studentId: string, more: Partial<RosterEntry> = {}): RosterEntry => ({
  studentId,
  name: studentId,
  studentNumber: studentId,
  ...more,
});
/**
 * Deliberately not alphabetical, so that sorting would show. Between them the pupils have a
 * recorded mark, an absent status and a null one.
 */
const roster = [
  pupil('b', { status: 'SICK' }),
  pupil('a', { arrivedAt: '07:44:15' }),
  pupil('c', { status: null }),
];

it('begins with the marks that the school has', () => {
  expect(recordedMarks(roster)).toEqual({ b: 'SICK' });
});

it('sends the marked pupils of the roster, in its order, with times the server takes', () => {
  // The id "left" is on no roster and c has no mark, so both drop out.
  expect(marksToSend(roster, { a: 'LATE', b: 'SICK', left: 'PRESENT' })).toEqual([
    { studentId: 'b', status: 'SICK' },
    { studentId: 'a', status: 'LATE', arrivedAt: '07:44' },
  ]);
});

it('counts the pupils of the roster alone', () => {
  // The count reads only the marks passed in: b is unmarked here despite the recorded SICK, and
  // with c that makes 2.
  expect(tallyOf(roster, { a: 'LATE', left: 'PRESENT' })).toEqual({ LATE: 1, unmarked: 2 });
});

it('makes whoever is tapped present, and absent only after that', () => {
  // The cast only satisfies the type checker; undefined is a real input, for a pupil not yet
  // marked.
  expect([undefined, 'PRESENT', 'ABSENT', 'LATE'].map(mark => afterTap(mark as 'LATE'))).toEqual([
    'PRESENT',
    'ABSENT',
    'PRESENT',
    'PRESENT',
  ]);
});

it('knows the six marks by their exact names', () => {
  expect(statusOf('LATE')).toEqual({ value: 'LATE', label: 'register.late', tone: 'caution' });
  // Lookup is by strict equality, so lower case, empty, null and unlisted values all find nothing.
  expect(['late', '', null, 'ON_LEAVE'].map(statusOf)).toEqual(Array(4).fill(undefined));
});
