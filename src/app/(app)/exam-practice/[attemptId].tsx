/*
 * Opens a practice attempt, for a given student if named. Without `studentId` the prop is null and
 * attempt "a1" gets key "a1 undefined".
 */
import { useLocalSearchParams } from 'expo-router';
import { PracticeSittingScreen } from '@/features/practice/PracticeSittingScreen';

export default function PracticeSittingRoute() {
  const { attemptId, studentId } = useLocalSearchParams<{ attemptId: string; studentId?: string }>();
  return (
    <PracticeSittingScreen
      key={`${attemptId} ${studentId}`}
      attemptId={attemptId}
      studentId={studentId ?? null}
    />
  );
}
