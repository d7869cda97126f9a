/*
 * Passes the path's id to ThreadView; without a key, it stays mounted.
 */
import { useLocalSearchParams } from 'expo-router';
import { ThreadView } from '@/features/messages/ThreadView';

export default function Conversation() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <ThreadView id={id} />;
}
