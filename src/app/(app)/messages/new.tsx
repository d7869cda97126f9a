import { useRoute } from 'expo-router';
import { NewThread, type NewThreadProps } from '@/features/messages/NewThread';

export default function NewConversation() {
  // `useLocalSearchParams` would decode the prepared text a second time, and with it any "%25" in it.
  const params = useRoute().params as NewThreadProps | undefined;
  return <NewThread to={params?.to} subject={params?.subject} text={params?.text} />;
}
