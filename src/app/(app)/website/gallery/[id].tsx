/*
 * Opens one website album by the route's id; another album mounts the screen anew.
 */
import { useLocalSearchParams } from 'expo-router';
import { WebsiteAlbumScreen } from '@/features/website/WebsiteAlbumScreen';

export default function WebsiteAlbum() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <WebsiteAlbumScreen key={id} id={id} />;
}
