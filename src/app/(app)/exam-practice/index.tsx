/*
 * Hands the library its subject, student and grade from the address. Each one left out becomes
 * null, while an empty string stays as it is.
 */
import { useLocalSearchParams } from 'expo-router';
import { PracticeLibraryScreen } from '@/features/practice/PracticeLibraryScreen';

export default function PracticeLibraryRoute() {
  const { subject, studentId, grade } = useLocalSearchParams<{
    subject?: string;
    studentId?: string;
    grade?: string;
  }>();
  return (
    <PracticeLibraryScreen
      subjectKey={subject ?? null}
      studentId={studentId ?? null}
      gradeParam={grade ?? null}
    />
  );
}
