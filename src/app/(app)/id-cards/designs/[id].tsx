/*
 * Opens the designer on the path's design; the key keeps edits from crossing to another.
 */
import { useLocalSearchParams } from 'expo-router';
import { IdCardDesignerScreen } from '@/features/idCards/IdCardDesignerScreen';

export default function IdCardDesign() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <IdCardDesignerScreen key={id} id={id} />;
}
