/*
 * Spreads the address's parameters into AssessmentsScreen as props, so their names must match its
 * props.
 */
import { useLocalSearchParams } from 'expo-router';
import { AssessmentsScreen, type AssessmentsScreenProps } from '@/features/assessments/AssessmentsScreen';

export default function Assessments() {
  return <AssessmentsScreen {...useLocalSearchParams<AssessmentsScreenProps>()} />;
}
