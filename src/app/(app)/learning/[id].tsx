/*
 * Opens the course space from the path and starts the screen over for another id.
 */
import { useLocalSearchParams } from 'expo-router';
import { CourseSpaceScreen } from '@/features/learning/CourseSpaceScreen';

export default function CourseSpaceRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <CourseSpaceScreen key={id} id={id} />;
}
