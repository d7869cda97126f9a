/*
 * Shows NoticeList with `tab` set, unlike the announcements route.
 */
import { NoticeList } from '@/features/notices/NoticeList';

export default function Notices() {
  return <NoticeList tab />;
}
