/*
 * Gives MarksBook its section, subject and optional term straight from the address.
 */
import { useLocalSearchParams } from 'expo-router';
import { MarksBook } from '@/features/gradebook/MarksBook';

export default function MarksBookRoute() {
  return <MarksBook {...useLocalSearchParams<{ sectionId: string; subjectId: string; termId?: string }>()} />;
}
