/*
 * Draws a round picture for a person: the initials on a tinted ground, and the photo over them if
 * there is one. The letters are drawn in either case, so they show while the photo loads and
 * remain if it fails.
 */
import { Image } from 'expo-image';
import { StyleSheet, View } from 'react-native';
import { hueFor } from '@/ui/hueFor';
import { imageAt } from '@/ui/imageAt';
import { mixedColour } from '@/ui/mixedColour';
import { Text } from '@/ui/Text';
import { HUES, useIsDark, usePalette } from '@/ui/tokens';

export type AvatarProps = {
  name: string;
  /** The address of a photo. */
  uri?: string | null;
  /**
   * The measures follow from this: 44 gives a radius of 22, letters of 16.72 and a line height of
   * 22.
   */
  size?: number;
  ring?: boolean;
};

/**
 * Takes the first two words: 'ana maria lopez' gives 'AM', and a blank name gives no letters.
 * Dropping empty pieces is what makes `first!` hold. Destructuring takes a whole code point, so a
 * surrogate pair is not cut in half.
 */
const initialsOf = (name: string) =>
  name
    .split(/\s+/)
    .filter(Boolean)
    .slice(0, 2)
    .map(([first]) => first!.toUpperCase())
    .join('');

/** Decoration: the name itself stands beside it. */
export function Avatar({ name, uri, size = 44, ring = false }: AvatarProps) {
  const { canvas } = usePalette();
  const isDark = useIsDark();
  const hue = HUES[hueFor(name)][0];
  return (
    <View
      aria-hidden
      style={[
        styles.circle,
        // Opaque, so that the letters can be read on whatever ground it stands: a chosen chip is dark.
        {
          width: size,
          height: size,
          borderRadius: size / 2,
          backgroundColor: mixedColour(canvas, hue, isDark ? 0.4 : 0.14),
        },
        ring && styles.ring,
      ]}
    >
      <Text
        style={{
          color: isDark ? mixedColour(hue, '#FFFFFF', 0.75) : hue,
          fontSize: size * 0.38,
          lineHeight: size * 0.5,
          fontWeight: '600',
        }}
      >
        {initialsOf(name)}
      </Text>
      {uri && (
        <Image
          source={imageAt(uri)}
          contentFit="cover"
          cachePolicy="memory-disk"
          transition={120}
          style={StyleSheet.absoluteFill}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  circle: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  ring: { borderWidth: 2.5, borderColor: '#FFFFFF' },
});
