import { useLocalSearchParams } from 'expo-router';
import { AcceptInvitation } from '@/shell/entry/AcceptInvitation';

export default function AcceptInvitationPage() {
  const { token } = useLocalSearchParams<{ token?: string }>();
  return <AcceptInvitation token={token} />;
}
