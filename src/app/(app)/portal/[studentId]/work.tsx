/*
 * Shows a child's homework for the id from `ForChild`, with fresh state for each child.
 */
import { ForChild } from '@/features/portal/ForChild';
import { HomeworkScreen } from '@/features/portal/work/HomeworkScreen';

export default function Page() {
  return <ForChild>{studentId => <HomeworkScreen key={studentId} studentId={studentId} />}</ForChild>;
}
