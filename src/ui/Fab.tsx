/*
 * Draws a labelled button at the lower right that rises and fades in once after mounting. One
 * shared value, `progress`, runs from 0 to 1 and drives both the opacity and the offset.
 */
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Animated, useAnimatedStyle, useSharedValue, withDelay, withSpring } from '@/device/motion';
import { Icon, type IconName } from '@/ui/Icon';
import { Press } from '@/ui/Press';
import { Text } from '@/ui/Text';
import { elevation, gutter, LARGEST, radius, space, usePalette } from '@/ui/tokens';

export type FabProps = { icon?: IconName; label: string; onPress?: () => void };

/** The page's main action, floating over its content. Drawn after the `Screen`. */
export function Fab({ icon = 'plus', label, onPress }: FabProps) {
  const palette = usePalette();
  const { bottom } = useSafeAreaInsets();
  const progress = useSharedValue(0);
  useEffect(() => {
    // Damping 18 is just under the critical 20 (twice the root of 100 × 1), so the spring runs
    // slightly past 1 before it settles.
    progress.set(withDelay(150, withSpring(1, { damping: 18, stiffness: 100, mass: 1 })));
  }, [progress]);
  // At 0.25 the button is a quarter opaque and 30 below its place. The overshoot lifts it a little
  // too high, while the opacity is capped at 1.
  const entrance = useAnimatedStyle(() => ({
    opacity: Math.min(1, progress.get()),
    transform: [{ translateY: 40 * (1 - progress.get()) }],
  }));
  // The bottom inset counts as at least 16: an inset of 0 puts the button 24 up, one of 34 puts it
  // 42 up.
  return (
    <Animated.View style={[styles.place, { bottom: Math.max(bottom, 16) + 8 }, entrance]}>
      <Press
        onPress={onPress}
        scaleTo={0.92}
        accessibilityLabel={label}
        style={[styles.button, { backgroundColor: palette.action }, elevation(palette, 3)]}
      >
        <Icon name={icon} size={20} color="#FFFFFF" strokeWidth={2.4} />
        <Text variant="headline" tone="onAccent" maxFontSizeMultiplier={LARGEST} style={{ flexShrink: 1 }}>
          {label}
        </Text>
      </Press>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  place: { position: 'absolute', right: gutter, maxWidth: '90%' },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 52,
    paddingVertical: space.xs,
    paddingHorizontal: space.xl,
    borderRadius: radius.xl,
  },
});
