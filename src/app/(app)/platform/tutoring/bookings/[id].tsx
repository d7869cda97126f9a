/*
 * Shows the booking from the path with `team` set, remounted per id.
 */
import { useLocalSearchParams } from 'expo-router';
import { BookingScreen } from '@/features/tutoring/BookingScreen';

export default function TeamBooking() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <BookingScreen key={id} id={id} team />;
}
