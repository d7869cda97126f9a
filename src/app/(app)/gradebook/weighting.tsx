/*
 * Opens the weighting screen, with a grade level when the address names one.
 */
import { useLocalSearchParams } from 'expo-router';
import { WeightingScreen } from '@/features/weighting/WeightingScreen';

export default function Weighting() {
  return <WeightingScreen {...useLocalSearchParams<{ gradeLevelId?: string }>()} />;
}
