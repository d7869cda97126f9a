import { useLocalSearchParams } from 'expo-router';
import { ApplyScreen } from '@/features/apply/ApplyScreen';

export default function Apply() {
  const { school } = useLocalSearchParams<{ school: string }>();
  return <ApplyScreen key={school} school={school} />;
}
