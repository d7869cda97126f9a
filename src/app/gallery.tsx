import { Redirect } from 'expo-router';

/** Every piece of the kit in every state. A release leaves this page and what it draws out. */
export default function GalleryRoute() {
  if (!__DEV__) return <Redirect href="/" />;
  const Gallery = require('@/ui/gallery/Gallery').default;
  return <Gallery />;
}
