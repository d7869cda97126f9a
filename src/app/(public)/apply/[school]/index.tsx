/*
 * Opens a school's application form. A new school or `id` starts it afresh, a new `code` alone
 * does not.
 */
import { useLocalSearchParams } from 'expo-router';
import { ApplyScreen } from '@/features/apply/ApplyScreen';

export default function Apply() {
  const place = useLocalSearchParams<{ school: string; id?: string; code?: string }>();
  return <ApplyScreen key={`${place.school} ${place.id}`} {...place} />;
}
