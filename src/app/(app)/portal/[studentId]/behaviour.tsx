/*
 * Shows one child's behaviour for the id that `ForChild` yields, and mounts it anew when that id
 * changes.
 */
import { ChildBehaviourScreen } from '@/features/behaviour/ChildBehaviourScreen';
import { ForChild } from '@/features/portal/ForChild';

export default function Page() {
  return <ForChild>{studentId => <ChildBehaviourScreen key={studentId} studentId={studentId} />}</ForChild>;
}
