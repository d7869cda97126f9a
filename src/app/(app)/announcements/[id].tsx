/*
 * Passes the path's id to NoticeDetail, which stays mounted when it changes.
 */
import { useLocalSearchParams } from 'expo-router';
import { NoticeDetail } from '@/features/notices/NoticeDetail';

export default function Notice() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <NoticeDetail id={id} />;
}
