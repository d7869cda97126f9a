import { Redirect, useLocalSearchParams } from 'expo-router';

/** Every piece of the kit in every state. A release leaves this page and what it draws out. */
export default function GalleryRoute() {
  const { page } = useLocalSearchParams<{ page?: string }>();
  if (!__DEV__) return <Redirect href="/" />;
  // eslint-disable-next-line @typescript-eslint/no-require-imports -- an import would pull it into every build
  const Gallery = require('@/ui/gallery/Gallery').default;
  return <Gallery page={page} />;
}
