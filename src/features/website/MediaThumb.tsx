import { Image } from 'expo-image';
import { StyleSheet, View } from 'react-native';
import { imageAt } from '@/ui/imageAt';
import { radius, usePalette } from '@/ui/tokens';

type MediaThumbProps = {
  uri: string | null;
  /** In points; without it the square is as wide as its place. */
  size?: number;
};

/** A small square of a picture, empty where there is none. Decoration: its name stands beside it. */
export function MediaThumb({ uri, size }: MediaThumbProps) {
  const { surfaceMuted } = usePalette();
  return (
    <View
      aria-hidden
      style={[styles.square, size ? { width: size } : null, { backgroundColor: surfaceMuted }]}
    >
      {!!uri && (
        <Image source={imageAt(uri)} contentFit="cover" transition={120} style={StyleSheet.absoluteFill} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  square: { aspectRatio: 1, borderRadius: radius.md, borderCurve: 'continuous', overflow: 'hidden' },
});
