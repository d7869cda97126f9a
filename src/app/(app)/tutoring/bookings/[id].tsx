/*
 * Opens one booking by the route's id, with fresh screen state for each booking.
 */
import { useLocalSearchParams } from 'expo-router';
import { BookingScreen } from '@/features/tutoring/BookingScreen';

export default function Booking() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <BookingScreen key={id} id={id} />;
}
