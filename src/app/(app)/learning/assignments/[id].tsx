/*
 * Opens the marking screen for the path's assignment; its state ends when the id changes.
 */
import { useLocalSearchParams } from 'expo-router';
import { AssignmentMarkingScreen } from '@/features/learning/assignments/AssignmentMarkingScreen';

export default function AssignmentRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <AssignmentMarkingScreen key={id} id={id} />;
}
