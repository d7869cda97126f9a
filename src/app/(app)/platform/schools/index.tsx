/*
 * Passes the address's `status` on as `initialStatus`; without a key, a change causes no remount.
 */
import { useLocalSearchParams } from 'expo-router';
import { SchoolsScreen } from '@/features/platform/schools/SchoolsScreen';

export default function Schools() {
  const { status } = useLocalSearchParams<{ status?: string }>();
  return <SchoolsScreen initialStatus={status} />;
}
