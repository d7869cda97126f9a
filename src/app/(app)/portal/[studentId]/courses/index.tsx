/*
 * Lists a child's courses for the id from `ForChild`, with fresh screen state for each child.
 */
import { ForChild } from '@/features/portal/ForChild';
import { CoursesScreen } from '@/features/portal/courses/CoursesScreen';

export default function Page() {
  return <ForChild>{studentId => <CoursesScreen key={studentId} studentId={studentId} />}</ForChild>;
}
