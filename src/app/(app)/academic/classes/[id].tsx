/*
 * Opens the class named in the path; another id mounts the screen afresh.
 */
import { useLocalSearchParams } from 'expo-router';
import { ClassScreen } from '@/features/classes/ClassScreen';

export default function ClassPage() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <ClassScreen key={id} id={id} />;
}
