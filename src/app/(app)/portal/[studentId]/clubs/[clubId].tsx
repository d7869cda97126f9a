/*
 * Shows one club for one child, taking the child from `ForChild` and the club from the route.
 */
import { useLocalSearchParams } from 'expo-router';
import { ChildClubScreen } from '@/features/clubs/ChildClubScreen';
import { ForChild } from '@/features/portal/ForChild';

export default function Page() {
  const { clubId } = useLocalSearchParams<{ clubId: string }>();
  return (
    <ForChild>
      {studentId => <ChildClubScreen key={`${studentId} ${clubId}`} studentId={studentId} clubId={clubId} />}
    </ForChild>
  );
}
