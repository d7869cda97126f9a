/*
 * Opens one application by its path id, which as key keeps applications' screen state apart.
 */
import { useLocalSearchParams } from 'expo-router';
import { ApplicationScreen } from '@/features/admissions/review/ApplicationScreen';

export default function Application() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <ApplicationScreen key={id} id={id} />;
}
