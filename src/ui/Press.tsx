/*
 * Draws its children on a surface that reacts to touch. Two shared values, one for scale and one
 * for brightness, feed a single animated style; pressing in moves them away from 1 and pressing
 * out brings them back. Without a press handler the same surface is drawn as a plain animated view
 * that takes no touches.
 */
import type { ReactNode } from 'react';
import {
  Pressable,
  StyleSheet,
  type AccessibilityRole,
  type AccessibilityState,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { Animated, useAnimatedStyle, useSharedValue, withSpring, withTiming } from '@/device/motion';
import { spokenChoice } from '@/device/spoken';
import { SPRING } from '@/ui/motion';
import { tapped } from '@/ui/tapped';

/**
 * Made once, outside the component: made during a render, it would be a new component type each
 * time, and the children would lose their state.
 */
const AnimatedPressable = Animated.createAnimatedComponent(Pressable);

export type PressProps = {
  onPress?: () => void;
  onLongPress?: () => void;
  /** The finger has left it. */
  onRelease?: () => void;
  /**
   * Stops the touches, and is also what is announced unless `accessibilityState` carries a
   * `disabled` of its own.
   */
  disabled?: boolean;
  /** The scale under the finger. */
  scaleTo?: number;
  haptic?: boolean;
  hitSlop?: number;
  accessibilityLabel?: string;
  accessibilityRole?: AccessibilityRole;
  accessibilityState?: AccessibilityState;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** A surface that shrinks and dims under the finger. */
export function Press({
  onPress,
  onLongPress,
  onRelease,
  disabled,
  scaleTo = 0.97,
  haptic = true,
  hitSlop,
  accessibilityLabel,
  accessibilityRole = 'button',
  accessibilityState,
  style,
  children,
}: PressProps) {
  const scale = useSharedValue(1);
  const light = useSharedValue(1);
  // The animated style stands last and replaces the opacity of `style`, so that one is read out
  // here and multiplied in. A surface at 0.5 goes down to 0.5 × 0.88 = 0.44 under the finger
  // instead of jumping to 0.88.
  const ownOpacity = Number(StyleSheet.flatten(style)?.opacity ?? 1);
  const feedback = useAnimatedStyle(() => ({
    opacity: ownOpacity * light.get(),
    transform: [{ scale: scale.get() }],
  }));

  const surface = {
    accessible: true,
    accessibilityRole,
    'aria-label': accessibilityLabel,
    // The browser knows only the aria form of these states.
    'aria-disabled': accessibilityState?.disabled ?? disabled,
    ...spokenChoice(accessibilityState?.selected, accessibilityRole),
    'aria-checked': accessibilityState?.checked,
    'aria-busy': accessibilityState?.busy,
    'aria-expanded': accessibilityState?.expanded,
    style: [style, feedback],
  };
  // Stays below the hooks, which have to run in the same order whether or not there is a handler.
  if (!onPress && !onLongPress) return <Animated.View {...surface}>{children}</Animated.View>;

  return (
    <AnimatedPressable
      {...surface}
      disabled={disabled}
      hitSlop={hitSlop}
      onPressIn={() => {
        // The stiffness comes after the spread and so replaces that of `SPRING` on the way down
        // only; the way back uses `SPRING` as it is.
        scale.set(withSpring(scaleTo, { ...SPRING, stiffness: 520 }));
        light.set(withTiming(0.88, { duration: 90 }));
      }}
      onPressOut={() => {
        scale.set(withSpring(1, SPRING));
        light.set(withTiming(1, { duration: 180 }));
        // Runs whenever the press ends, also after a long press or when the finger slid off and
        // `onPress` is not called.
        onRelease?.();
      }}
      onPress={onPress && tapped(onPress, haptic)}
      onLongPress={onLongPress}
    >
      {children}
    </AnimatedPressable>
  );
}
