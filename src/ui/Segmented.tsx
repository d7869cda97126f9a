/*
 * A row of equally wide tabs with a thumb that springs to the chosen one. The caller owns the
 * choice: a tap only reports it, and the thumb moves when the new `value` comes back. Its width
 * and place are worked out from the measured track, so it isn't drawn before the first layout.
 */
import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { tap } from '@/device/haptics';
import { Animated, useAnimatedStyle, useSharedValue, withSpring } from '@/device/motion';
import { FittingText } from '@/ui/FittingText';
import { SPRING } from '@/ui/motion';
import { elevation, useIsDark, usePalette } from '@/ui/tokens';

export type SegmentedProps<Value extends string> = {
  options: readonly { value: Value; label: string }[];
  value: Value;
  onChange: (value: Value) => void;
};

export function Segmented<Value extends string>({ options, value, onChange }: SegmentedProps<Value>) {
  const palette = usePalette();
  const isDark = useIsDark();
  const [trackWidth, setTrackWidth] = useState(0);
  // The 4 is the track's padding of 2 on both sides. A track of 304 with three options gives a
  // thumb of 100.
  const thumbWidth = (trackWidth - 4) / options.length;
  // A `value` that is not among the options gives -1: no thumb is drawn and no tab is marked as
  // selected.
  const chosen = options.findIndex(option => option.value === value);
  // With a thumb of 100 the third option lies at 200. The -1 of no choice is raised to 0, which
  // keeps the thumb's place at the left end.
  const place = Math.max(0, chosen) * thumbWidth;

  const x = useSharedValue(0);
  // Runs again when the track's width changes as well, since that moves each place but the first.
  useEffect(() => x.set(withSpring(place, SPRING)), [x, place]);
  const slide = useAnimatedStyle(() => ({ transform: [{ translateX: x.get() }] }));

  return (
    <View
      accessibilityRole="tablist"
      onLayout={({ nativeEvent }) => setTrackWidth(nativeEvent.layout.width)}
      style={[styles.track, { backgroundColor: palette.surfaceMuted }]}
    >
      {trackWidth > 0 && chosen >= 0 && (
        <Animated.View
          style={[
            styles.thumb,
            { width: thumbWidth, backgroundColor: isDark ? palette.surfaceRaised : palette.canvas },
            // Dark on dark, and a shadow doesn't show there.
            isDark && { borderWidth: 1, borderColor: palette.tertiaryLabel },
            elevation(palette, 2),
            slide,
          ]}
        />
      )}
      {options.map((option, index) => (
        <Pressable
          key={option.value}
          accessibilityRole="tab"
          aria-selected={index === chosen}
          onPress={() => {
            // Tapping the chosen tab gives no haptic tap and no `onChange`.
            if (index === chosen) return;
            tap();
            onChange(option.value);
          }}
          style={styles.option}
        >
          <FittingText
            variant="footnote"
            minimumFontScale={0.7}
            style={{ fontSize: 14, fontWeight: index === chosen ? '600' : '500', textAlign: 'center' }}
          >
            {option.label}
          </FittingText>
        </Pressable>
      ))}
    </View>
  );
}

/**
 * The thumb is absolute, so it takes no room among the options. Its inset of 2 must match the
 * track's padding, and `thumbWidth` counts on both.
 */
const styles = StyleSheet.create({
  track: { flexDirection: 'row', padding: 2, borderRadius: 10, borderCurve: 'continuous' },
  thumb: { position: 'absolute', top: 2, bottom: 2, left: 2, borderRadius: 8, borderCurve: 'continuous' },
  option: {
    flex: 1,
    minHeight: 34,
    paddingHorizontal: 4,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
