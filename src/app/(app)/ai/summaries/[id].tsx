/*
 * Shows the summary from the path; a new id discards the old screen's state.
 */
import { useLocalSearchParams } from 'expo-router';
import { SummaryScreen } from '@/features/ai/SummaryScreen';

export default function SummaryPage() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <SummaryScreen key={id} id={id} />;
}
