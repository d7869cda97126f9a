/*
 * Hands in work for one assignment: its id comes from the query, the child from `ForChild`.
 * Another assignment drops the half-filled state.
 */
import { useLocalSearchParams } from 'expo-router';
import { ForChild } from '@/features/portal/ForChild';
import { HandInScreen } from '@/features/portal/work/HandInScreen';

export default function Page() {
  const { assignmentId } = useLocalSearchParams<{ assignmentId: string }>();
  return (
    <ForChild>
      {studentId => <HandInScreen key={assignmentId} studentId={studentId} assignmentId={assignmentId} />}
    </ForChild>
  );
}
