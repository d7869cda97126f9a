/*
 * Opens the class chat with the id straight from the route, without `ForChild`; another id mounts
 * it anew.
 */
import { useLocalSearchParams } from 'expo-router';
import { ClassChatScreen } from '@/features/classChat/ClassChatScreen';

export default function Page() {
  const { studentId } = useLocalSearchParams<{ studentId: string }>();
  return <ClassChatScreen key={studentId} studentId={studentId} />;
}
