/*
 * Opens one request by the id in its route; another id discards the previous request's screen
 * state.
 */
import { useLocalSearchParams } from 'expo-router';
import { RequestDetailScreen } from '@/features/requests/RequestDetailScreen';

export default function SchoolRequest() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <RequestDetailScreen key={id} id={id} />;
}
