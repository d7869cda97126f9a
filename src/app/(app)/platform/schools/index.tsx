import { useLocalSearchParams } from 'expo-router';
import { SchoolsScreen } from '@/features/platform/SchoolsScreen';

export default function Schools() {
  const { status } = useLocalSearchParams<{ status?: string }>();
  return <SchoolsScreen initialStatus={status} />;
}
