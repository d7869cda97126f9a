/*
 * Checks the bounds of the absence risk and that the lists of attendance marks fit together.
 */
import { expect, it, test } from 'vitest';
import {
  ATTENDANCE_ABSENT_STATUSES,
  ATTENDANCE_PRESENT_STATUSES,
  AttendanceStatus,
  absenteeismRiskFor,
  isJustifiedAbsence,
} from './attendance';

// The lower bound belongs to the better risk: 85 is LOW and 84.99 MEDIUM. NaN fails both
// comparisons and ends as HIGH. In the last row the thresholds are swapped; the low one is asked
// first, and 70 reaches 60. An undefined threshold brings in the defaults.
it.each([
  [85, undefined, 'LOW'],
  [84.99, undefined, 'MEDIUM'],
  [75, undefined, 'MEDIUM'],
  [74.99, undefined, 'HIGH'],
  [NaN, undefined, 'HIGH'],
  [89, { lowRiskPercent: 90, highRiskPercent: 60 }, 'MEDIUM'],
  [70, { lowRiskPercent: 60, highRiskPercent: 90 }, 'LOW'],
])('%d percent with the thresholds %o is a risk of %s', (percent, thresholds, risk) => {
  expect(absenteeismRiskFor(percent, thresholds)).toBe(risk);
});

test('every mark counts as present or absent, and only EXCUSED and SICK are justified', () => {
  const marks = Object.values(AttendanceStatus);
  // Sorting makes the order irrelevant. A mark missing from both lists, or present in both,
  // changes the joined list and fails.
  expect([...ATTENDANCE_PRESENT_STATUSES, ...ATTENDANCE_ABSENT_STATUSES].sort()).toEqual([...marks].sort());
  expect(marks.filter(isJustifiedAbsence)).toEqual(['EXCUSED', 'SICK']);
});
