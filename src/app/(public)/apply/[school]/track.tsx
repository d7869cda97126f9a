/*
 * Tracks an application at a school, starting from the link's code if it has one; another code
 * starts afresh.
 */
import { useLocalSearchParams } from 'expo-router';
import { TrackScreen } from '@/features/apply/TrackScreen';

export default function Track() {
  const { school, code } = useLocalSearchParams<{ school: string; code?: string }>();
  return <TrackScreen key={`${school} ${code}`} school={school} initialCode={code} />;
}
