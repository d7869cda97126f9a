/*
 * Opens one website page in the editor; another id mounts it anew, so edits never carry over.
 */
import { useLocalSearchParams } from 'expo-router';
import { WebsitePageEditorScreen } from '@/features/website/WebsitePageEditorScreen';

export default function WebsitePage() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <WebsitePageEditorScreen key={id} id={id} />;
}
