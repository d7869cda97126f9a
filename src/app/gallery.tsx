import { Redirect, Stack, useLocalSearchParams } from 'expo-router';
import { useHeaderLook } from '@/shell/AreaStack';

// An import, or a `require` outside this condition, would take the gallery into every build.
// eslint-disable-next-line @typescript-eslint/no-require-imports
const Gallery = __DEV__ ? require('@/ui/gallery/Gallery').default : () => <Redirect href="/" />;

/** Every piece of the kit in every state, for those who build the app. */
export default function GalleryRoute() {
  const { page } = useLocalSearchParams<{ page?: string }>();
  const header = useHeaderLook();
  return (
    <>
      <Stack.Screen options={{ ...header, headerShown: true, title: 'Gallery' }} />
      <Gallery page={page} />
    </>
  );
}
