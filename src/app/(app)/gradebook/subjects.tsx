/*
 * Spreads the address's parameters into MarksSubjects, which gets `sectionId` from them.
 */
import { useLocalSearchParams } from 'expo-router';
import { MarksSubjects } from '@/features/gradebook/MarksSubjects';

export default function MarksSubjectsRoute() {
  return <MarksSubjects {...useLocalSearchParams<{ sectionId: string }>()} />;
}
