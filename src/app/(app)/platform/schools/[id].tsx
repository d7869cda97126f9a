/*
 * Opens a school by its path id; another id gets a fresh screen.
 */
import { useLocalSearchParams } from 'expo-router';
import { SchoolScreen } from '@/features/platform/schools/SchoolScreen';

export default function School() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <SchoolScreen key={id} id={id} />;
}
