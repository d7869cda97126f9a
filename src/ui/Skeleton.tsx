/*
 * Draws placeholders that pulse while the real content is awaited. Each Skeleton runs an animation
 * of its own: a shared value holds the opacity, an effect sets it moving on mount, and an animated
 * style reads it. SkeletonList lays several of them out as rows, each a square with two lines
 * beside it.
 */
import { useEffect } from 'react';
import { StyleSheet, View, type DimensionValue, type StyleProp, type ViewStyle } from 'react-native';
import { Animated, Easing, useAnimatedStyle, useSharedValue, withRepeat, withTiming } from '@/device/motion';
import { radius as radii, space, usePalette } from '@/ui/tokens';

export type SkeletonProps = {
  height?: number;
  width?: DimensionValue;
  radius?: number;
  style?: StyleProp<ViewStyle>;
};

/** Stands where something is still loading. */
export function Skeleton({ height = 16, width = '100%', radius = 8, style }: SkeletonProps) {
  const palette = usePalette();
  const opacity = useSharedValue(0.5);
  // The fade from 0.5 to 1 takes 800 ms and then runs backwards, so one breath lasts 1.6 seconds.
  // With -1 it repeats without end.
  useEffect(() => {
    const breathe = withTiming(1, { duration: 800, easing: Easing.inOut(Easing.quad) });
    opacity.set(withRepeat(breathe, -1, true));
  }, [opacity]);
  // It comes last in the style list, so an opacity in the caller's `style` can't stop the pulse.
  const pulse = useAnimatedStyle(() => ({ opacity: opacity.get() }));
  return (
    <Animated.View
      aria-busy
      style={[{ height, width, borderRadius: radius, backgroundColor: palette.surfaceMuted }, style, pulse]}
    />
  );
}

/** Stands in for a section of rows. */
export function SkeletonList({ rows = 4 }: { rows?: number }) {
  const palette = usePalette();
  return (
    <View style={[styles.card, { backgroundColor: palette.surface }]}>
      {Array.from({ length: rows }, (_, index) => (
        <View key={index} style={styles.row}>
          <Skeleton width={30} height={30} />
          <View style={styles.lines}>
            <Skeleton width="62%" height={13} />
            <Skeleton width="38%" height={10} />
          </View>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { borderRadius: radii.lg, borderCurve: 'continuous' },
  row: { flexDirection: 'row', alignItems: 'center', gap: 14, padding: space.lg },
  lines: { flex: 1, gap: space.sm },
});
