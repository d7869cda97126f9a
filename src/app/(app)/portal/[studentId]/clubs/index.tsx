/*
 * Lists a child's clubs for the id from `ForChild`, with fresh screen state for each child.
 */
import { ChildClubsScreen } from '@/features/clubs/ChildClubsScreen';
import { ForChild } from '@/features/portal/ForChild';

export default function Page() {
  return <ForChild>{studentId => <ChildClubsScreen key={studentId} studentId={studentId} />}</ForChild>;
}
