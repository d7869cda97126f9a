/*
 * Draws a share of a hundred, either as a ring with words in its middle or as a flat bar. Both
 * bring the value into range first and take their colour from the first entry of the hue. The ring
 * is drawn straight at its value, while the bar runs to it through a shared value.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle } from 'react-native-svg';
import { Animated, useAnimatedStyle, useSharedValue, withTiming } from '@/device/motion';
import { RISE_EASING } from '@/ui/motion';
import { Text } from '@/ui/Text';
import { HUES, radius, usePalette, type HueName } from '@/ui/tokens';

/**
 * Keeps a value between 0 and 100: 130 becomes 100 and -5 becomes 0.
 */
const percent = (value: number) => Math.min(100, Math.max(0, value));

export type ProgressRingProps = {
  value: number;
  size?: number;
  stroke?: number;
  hue?: HueName;
  label?: string;
};

export function ProgressRing({ value, size = 64, stroke = 7, hue = 'blue', label }: ProgressRingProps) {
  const palette = usePalette();
  const share = percent(value);
  // Read aloud even where `label` takes its place in the middle of the ring.
  const written = `${Math.round(share)}%`;
  const centre = size / 2;
  // A stroke lies half on either side of its path, so the radius gives way by half of it. With
  // size 64 and stroke 7 it is 28.5, and the outer edge ends at 28.5 + 3.5 = 32, just inside the
  // drawing.
  const r = (size - stroke) / 2;
  // The dash is as long as the whole circle, and the offset hides the part not reached. Here that
  // is about 179, so at 75 the offset is about 45 and three quarters stay visible.
  const circumference = 2 * Math.PI * r;
  const circle = { cx: centre, cy: centre, r, strokeWidth: stroke, fill: 'none' };
  // A circle's path begins at its right, so the arc is turned back by 90 degrees to begin at the
  // top. At 0 the arc is left out, as its round ends could still show as a dot.
  return (
    <View
      accessible
      accessibilityRole="progressbar"
      accessibilityLabel={written}
      style={{ width: size, height: size }}
    >
      <Svg width={size} height={size}>
        <Circle {...circle} stroke={palette.surfaceMuted} />
        {share > 0 && (
          <Circle
            {...circle}
            stroke={HUES[hue][0]}
            strokeLinecap="round"
            strokeDasharray={circumference}
            strokeDashoffset={circumference * (1 - share / 100)}
            transform={`rotate(-90 ${centre} ${centre})`}
          />
        )}
      </Svg>
      <View style={styles.centre}>
        <Text variant="headline" style={{ fontSize: size * 0.24, lineHeight: size * 0.3 }}>
          {label ?? written}
        </Text>
      </View>
    </View>
  );
}

export type ProgressBarProps = { value: number; hue?: HueName };

export function ProgressBar({ value, hue = 'blue' }: ProgressBarProps) {
  const palette = usePalette();
  const share = percent(value);
  // Begins at 0, so the bar grows from empty when first shown. A later value is reached from
  // wherever the bar stands.
  const shown = useSharedValue(0);
  useEffect(() => {
    shown.set(withTiming(share, { duration: 700, easing: RISE_EASING }));
  }, [shown, share]);
  const fill = useAnimatedStyle(() => ({ width: `${shown.get()}%` }));
  return (
    <View style={[styles.track, { backgroundColor: palette.surfaceMuted }]}>
      <Animated.View style={[styles.fill, { backgroundColor: HUES[hue][0] }, fill]} />
    </View>
  );
}

const styles = StyleSheet.create({
  centre: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  track: { height: 6, borderRadius: radius.pill, overflow: 'hidden' },
  fill: { height: '100%', borderRadius: radius.pill },
});
