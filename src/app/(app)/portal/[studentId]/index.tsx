import { Stack, useLocalSearchParams } from 'expo-router';
import { ME } from '@/features/family/child';
import { FamilyHome } from '@/features/family/FamilyHome';
import { GoHome } from '@/shell/GoHome';

export default function ChildPage() {
  const { studentId } = useLocalSearchParams<{ studentId: string }>();
  if (studentId === ME) return <GoHome />;
  return (
    <>
      <Stack.Screen options={{ headerShown: false }} />
      <FamilyHome key={studentId} studentId={studentId} />
    </>
  );
}
