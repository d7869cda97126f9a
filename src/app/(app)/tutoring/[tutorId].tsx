/*
 * Opens one tutor by the route's id; another tutor mounts the screen anew.
 */
import { useLocalSearchParams } from 'expo-router';
import { TutorScreen } from '@/features/tutoring/TutorScreen';

export default function Tutor() {
  const { tutorId } = useLocalSearchParams<{ tutorId: string }>();
  return <TutorScreen key={tutorId} id={tutorId} />;
}
