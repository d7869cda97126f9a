import { useLocalSearchParams } from 'expo-router';
import { AcceptInvitationScreen } from '@/shell/entry/AcceptInvitationScreen';

export default function AcceptInvitationPage() {
  const { token } = useLocalSearchParams<{ token?: string }>();
  // Another link begins afresh, also while the page is open.
  return <AcceptInvitationScreen key={token} token={token} />;
}
