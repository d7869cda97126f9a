/*
 * Renders the corrections screen without passing it any route parameters.
 */
import { AttendanceCorrectionsScreen } from '@/features/attendance/AttendanceCorrectionsScreen';

export default function Corrections() {
  return <AttendanceCorrectionsScreen />;
}
