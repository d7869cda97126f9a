/*
 * Tallies marks written as words and compares `Object.values`, so the expected numbers depend on
 * the field order of the result.
 */
import { expect, it } from 'vitest';
import type { AttendanceStatus } from '../attendance';
import { tallyAttendance } from './attendanceTally';

it.each([
  ['PRESENT LATE ABSENT EXCUSED SICK ABSENT', [6, 2, 4, 2, 1, 33.33, 4]],
  ['', [0, 0, 0, 0, 0, 100, 0]],
  ['ABSENT PRESENT', [2, 1, 1, 1, 0, 50, 0]],
  ['EARLY_DEPARTURE', [1, 1, 0, 0, 0, 100, 0]],
  ['PRESENT PRESENT ABSENT', [3, 2, 1, 1, 0, 66.67, 1]],
  ['PRESENT ABSENT HOLIDAY', [3, 1, 1, 1, 0, 33.33, 0]],
])('%s', (marks, counts) => {
  // Splitting an empty text gives one empty string; the filter drops it to leave no marks.
  const statuses = marks.split(' ').filter(Boolean) as AttendanceStatus[];
  expect(Object.values(tallyAttendance(statuses.map(status => ({ status }))))).toEqual(counts);
});
