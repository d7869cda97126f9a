/*
 * Opens the syllabus from the path, remounting the screen when the id becomes another.
 */
import { useLocalSearchParams } from 'expo-router';
import { SyllabusScreen } from '@/features/learning/curriculum/SyllabusScreen';

export default function SyllabusRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <SyllabusScreen key={id} id={id} />;
}
