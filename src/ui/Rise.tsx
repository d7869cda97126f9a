/*
 * Fades its children in and moves them up into place once they are mounted. One shared value
 * running from 0 to 1 drives both opacity and offset; the list form only works out a delay from
 * the item's place.
 */
import { useEffect, type ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { Animated, useAnimatedStyle, useSharedValue, withDelay, withTiming } from '@/device/motion';
import { RISE_EASING } from '@/ui/motion';

export type RiseProps = {
  delay?: number;
  duration?: number;
  distance?: number;
  /** Only fades, without moving. */
  fade?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** Brings a view in once, when it is first shown. */
export function Rise({ delay = 0, duration = 400, distance = 12, fade = false, style, children }: RiseProps) {
  const progress = useSharedValue(0);
  // Runs again if `delay` or `duration` changes, but once the view has arrived that goes from 1 to
  // 1 and nothing moves.
  useEffect(() => {
    progress.set(withDelay(delay, withTiming(1, { duration, easing: RISE_EASING })));
  }, [progress, delay, duration]);
  // With a distance of 12, a progress of 0.25 gives an opacity of 0.25 and a place 9 below the
  // final one.
  const entrance = useAnimatedStyle(() => ({
    opacity: progress.get(),
    transform: [{ translateY: fade ? 0 : distance * (1 - progress.get()) }],
  }));
  return <Animated.View style={[style, entrance]}>{children}</Animated.View>;
}

export type FadeInProps = { index?: number; style?: StyleProp<ViewStyle>; children?: ReactNode };

/** One item of a list whose items enter one after another. */
export function FadeIn({ index = 0, style, children }: FadeInProps) {
  // The wait stops growing at the ninth item: index 3 waits 120 ms, index 8 and all after it 320
  // ms, so that the end of a long list is not held back.
  return (
    <Rise delay={Math.min(index, 8) * 40} duration={420} distance={14} style={style}>
      {children}
    </Rise>
  );
}
