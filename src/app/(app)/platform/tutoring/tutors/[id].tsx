/*
 * Opens the vetting screen for the path's tutor, with state kept apart by the key.
 */
import { useLocalSearchParams } from 'expo-router';
import { TutorVettingScreen } from '@/features/tutoring/team/TutorVettingScreen';

export default function TutorVetting() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <TutorVettingScreen key={id} id={id} />;
}
