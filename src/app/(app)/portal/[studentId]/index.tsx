/*
 * Opens a child's home without the stack's header. The id `ME` stands for no child page and goes
 * to `GoHome` instead.
 */
import { Stack, useLocalSearchParams } from 'expo-router';
import { ME } from '@/features/portal/child';
import { FamilyHome } from '@/features/portal/home/FamilyHome';
import { GoHome } from '@/shell/GoHome';

export default function ChildPage() {
  const { studentId } = useLocalSearchParams<{ studentId: string }>();
  // Comes after the hook, which React needs to run on every render.
  if (studentId === ME) return <GoHome />;
  return (
    <>
      <Stack.Screen options={{ headerShown: false }} />
      <FamilyHome key={studentId} studentId={studentId} />
    </>
  );
}
