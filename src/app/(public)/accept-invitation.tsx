import { useLocalSearchParams } from 'expo-router';
import { AcceptInvitationScreen } from '@/shell/entry/AcceptInvitationScreen';

export default function AcceptInvitationPage() {
  const { token } = useLocalSearchParams<{ token?: string }>();
  return <AcceptInvitationScreen token={token} />;
}
