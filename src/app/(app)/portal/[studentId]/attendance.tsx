/*
 * Shows a child's attendance for the id from `ForChild`; the key restarts the screen for another
 * child.
 */
import { ForChild } from '@/features/portal/ForChild';
import { AttendanceScreen } from '@/features/portal/AttendanceScreen';

export default function Page() {
  return <ForChild>{studentId => <AttendanceScreen key={studentId} studentId={studentId} />}</ForChild>;
}
