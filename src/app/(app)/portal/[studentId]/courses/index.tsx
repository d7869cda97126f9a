import { ForChild } from '@/features/family/ForChild';
import { CoursesScreen } from '@/features/subjects/CoursesScreen';

export default function Page() {
  return <ForChild>{studentId => <CoursesScreen key={studentId} studentId={studentId} />}</ForChild>;
}
