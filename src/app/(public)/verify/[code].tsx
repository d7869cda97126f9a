/*
 * Shows the result for the code in the route; another code mounts the screen anew.
 */
import { useLocalSearchParams } from 'expo-router';
import { VerifiedScreen } from '@/features/verify/VerifiedScreen';

export default function Verified() {
  const { code } = useLocalSearchParams<{ code: string }>();
  return <VerifiedScreen key={code} code={code} />;
}
