import { useLocalSearchParams } from 'expo-router';
import { ReportCard } from '@/features/results/ReportCard';

export default function ReportCardPage() {
  const { enrollmentId, termId } = useLocalSearchParams<{ enrollmentId: string; termId?: string }>();
  return <ReportCard enrollmentId={enrollmentId} termId={termId} />;
}
