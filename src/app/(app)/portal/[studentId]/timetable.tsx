/*
 * Shows a child's timetable for the id from `ForChild`; another child mounts the screen anew.
 */
import { ForChild } from '@/features/portal/ForChild';
import { ChildTimetableScreen } from '@/features/portal/ChildTimetableScreen';

export default function Page() {
  return <ForChild>{studentId => <ChildTimetableScreen key={studentId} studentId={studentId} />}</ForChild>;
}
