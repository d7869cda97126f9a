/*
 * Passes section, subject, term and assessment from the address to MarksEntry; the type expects
 * all four.
 */
import { useLocalSearchParams } from 'expo-router';
import { MarksEntry } from '@/features/gradebook/MarksEntry';

export default function MarksEntryRoute() {
  const route = useLocalSearchParams<{
    sectionId: string;
    subjectId: string;
    termId: string;
    assessmentId: string;
  }>();
  return <MarksEntry {...route} />;
}
