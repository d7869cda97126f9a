import { ForChild } from '@/features/family/ForChild';
import { ChildTimetableScreen } from '@/features/portal/ChildTimetableScreen';

export default function Page() {
  return <ForChild>{studentId => <ChildTimetableScreen key={studentId} studentId={studentId} />}</ForChild>;
}
