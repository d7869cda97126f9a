/*
 * Shows the same NoticeList as the tab, but without `tab`.
 */
import { NoticeList } from '@/features/notices/NoticeList';

export default function Announcements() {
  return <NoticeList />;
}
