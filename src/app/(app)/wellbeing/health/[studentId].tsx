/*
 * Opens one student's health record; the key keeps one student's screen state from showing under
 * another.
 */
import { useLocalSearchParams } from 'expo-router';
import { HealthRecordScreen } from '@/features/clinic/HealthRecordScreen';

export default function Page() {
  const { studentId } = useLocalSearchParams<{ studentId: string }>();
  return <HealthRecordScreen key={studentId} studentId={studentId} />;
}
