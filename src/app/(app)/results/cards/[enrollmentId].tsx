/*
 * Shows staff one enrolment's report card. Without a key, a changed `termId` reaches the mounted
 * screen as a new prop.
 */
import { useLocalSearchParams } from 'expo-router';
import { ReportCardStaffScreen } from '@/features/results/ReportCardStaffScreen';

export default function ReportCardPage() {
  const { enrollmentId, termId } = useLocalSearchParams<{ enrollmentId: string; termId?: string }>();
  return <ReportCardStaffScreen enrollmentId={enrollmentId} termId={termId} />;
}
