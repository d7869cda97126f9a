/*
 * Opens the charge from the path, with a fresh screen for each new id.
 */
import { useLocalSearchParams } from 'expo-router';
import { ChargeScreen } from '@/features/fees/charges/ChargeScreen';

export default function ChargePage() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <ChargeScreen key={id} id={id} />;
}
