import { Redirect, Stack, useLocalSearchParams } from 'expo-router';
import { ME } from '@/features/family/child';
import { FamilyHome } from '@/features/family/FamilyHome';

export default function ChildPage() {
  const { studentId } = useLocalSearchParams<{ studentId: string }>();
  if (studentId === ME) return <Redirect href="/" />;
  return (
    <>
      <Stack.Screen options={{ headerShown: false }} />
      <FamilyHome key={studentId} studentId={studentId} />
    </>
  );
}
