import {
  ATTENDANCE_ABSENT_STATUSES,
  ATTENDANCE_PRESENT_STATUSES,
  type AttendanceStatus,
} from '../attendance';

export interface AttendanceTally {
  sessions: number;
  present: number;
  absent: number;
  /** Absent without having been excused or sick. */
  unjustifiedAbsent: number;
  late: number;
  attendancePercent: number;
  /** How many sessions in a row the pupil has now been away. */
  consecutiveAbsences: number;
}

type Mark = { readonly status?: AttendanceStatus | null } | null | undefined;

/** Sums up a pupil's marks, oldest first. */
export function tallyAttendance(marks: readonly Mark[]): AttendanceTally {
  const statuses = marks.map(mark => mark?.status);
  const count = (counted: readonly AttendanceStatus[]) =>
    statuses.filter(status => status && counted.includes(status)).length;

  const sessions = marks.length;
  const present = count(ATTENDANCE_PRESENT_STATUSES);
  const lastThere = statuses.findLastIndex(status => !status || !ATTENDANCE_ABSENT_STATUSES.includes(status));
  return {
    sessions,
    present,
    absent: count(ATTENDANCE_ABSENT_STATUSES),
    unjustifiedAbsent: count(['ABSENT']),
    late: count(['LATE']),
    attendancePercent: sessions ? Math.round((present / sessions) * 10000) / 100 : 100,
    consecutiveAbsences: sessions - 1 - lastThere,
  };
}
