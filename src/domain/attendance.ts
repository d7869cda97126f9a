import { type ValueOf, words } from './words';

/** The mark of one student in one register. */
export const AttendanceStatus = words('PRESENT', 'ABSENT', 'LATE', 'EXCUSED', 'SICK', 'EARLY_DEPARTURE');
export type AttendanceStatus = ValueOf<typeof AttendanceStatus>;

export const ATTENDANCE_PRESENT_STATUSES: readonly AttendanceStatus[] = [
  'PRESENT',
  'LATE',
  'EARLY_DEPARTURE',
];
export const ATTENDANCE_ABSENT_STATUSES: readonly AttendanceStatus[] = ['ABSENT', 'EXCUSED', 'SICK'];

export const isJustifiedAbsence = (status: string) => status === 'EXCUSED' || status === 'SICK';

/** One register a day, or one for each lesson. */
export const AttendanceMode = words('DAILY', 'PER_PERIOD');
export type AttendanceMode = ValueOf<typeof AttendanceMode>;

export const AttendanceSessionStatus = words('DRAFT', 'SUBMITTED');
export type AttendanceSessionStatus = ValueOf<typeof AttendanceSessionStatus>;

/** Where a mark came from. */
export const AttendanceSource = words('MANUAL', 'BIOMETRIC', 'RFID', 'CORRECTION', 'SYSTEM');
export type AttendanceSource = ValueOf<typeof AttendanceSource>;

/** What a school does about a student’s absences. */
export const InterventionType = words(
  'WARNING_LETTER',
  'PARENT_MEETING',
  'COUNSELING',
  'FOLLOW_UP_CALL',
  'IMPROVEMENT_PLAN',
  'HOME_VISIT',
);
export type InterventionType = ValueOf<typeof InterventionType>;

export const AbsenteeismRisk = words('LOW', 'MEDIUM', 'HIGH');
export type AbsenteeismRisk = ValueOf<typeof AbsenteeismRisk>;

export const ABSENTEEISM_DEFAULTS = {
  /** Attendance at or above this is a low risk. */
  lowRiskPercent: 85,
  /** Attendance below this is a high risk. */
  highRiskPercent: 75,
  absencesInWindow: 3,
  windowDays: 30,
  consecutiveDays: 3,
} as const;

export function absenteeismRiskFor(
  attendancePercent: number,
  thresholds: { readonly lowRiskPercent: number; readonly highRiskPercent: number } = ABSENTEEISM_DEFAULTS,
): AbsenteeismRisk {
  if (attendancePercent >= thresholds.lowRiskPercent) return 'LOW';
  return attendancePercent >= thresholds.highRiskPercent ? 'MEDIUM' : 'HIGH';
}
