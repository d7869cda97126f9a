import { Image } from 'expo-image';
import { StyleSheet, View } from 'react-native';
import type { MediaItem } from '@/client/endpoints/cms';
import { imageAt } from '@/ui/imageAt';
import { radius, usePalette } from '@/ui/tokens';

type MediaThumbProps = {
  of?: Pick<MediaItem, 'url' | 'thumbnailUrl'>;
  /** In points; without it the square is as wide as its place. */
  size?: number;
};

/** A small square of a picture, empty where there is none. Decoration: its name stands beside it. */
export function MediaThumb({ of: picture, size }: MediaThumbProps) {
  const { surfaceMuted } = usePalette();
  return (
    <View
      aria-hidden
      style={[styles.square, size ? { width: size } : null, { backgroundColor: surfaceMuted }]}
    >
      {picture && (
        <Image
          source={imageAt(picture.thumbnailUrl || picture.url)}
          contentFit="cover"
          transition={120}
          style={StyleSheet.absoluteFill}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  square: { aspectRatio: 1, borderRadius: radius.md, borderCurve: 'continuous', overflow: 'hidden' },
});
