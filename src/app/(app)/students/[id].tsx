/*
 * Opens one student by the route's id; another id mounts the screen anew.
 */
import { useLocalSearchParams } from 'expo-router';
import { StudentScreen } from '@/features/students/StudentScreen';

export default function Student() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <StudentScreen key={id} id={id} />;
}
