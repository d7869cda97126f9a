/*
 * Opens a catalogue title by path id, remounted for each new one.
 */
import { useLocalSearchParams } from 'expo-router';
import { TitleScreen } from '@/features/library/TitleScreen';

export default function Page() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <TitleScreen key={id} id={id} />;
}
