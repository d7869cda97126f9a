import { useEffect } from 'react';
import { View, type TextStyle } from 'react-native';
import { Animated, Easing, useAnimatedStyle, useSharedValue, withRepeat, withTiming } from '@/device/motion';

/** The small word over a lesson that is on or next. */
export const FLAG: TextStyle = { fontWeight: '700', letterSpacing: 0.6, textTransform: 'uppercase' };

/** What the elapsed part of a lesson runs on, over the accent colour. */
export const TRACK_ON_ACCENT = 'rgba(255,255,255,0.3)';

export function LiveDot({ color }: { color: string }) {
  const opacity = useSharedValue(1);
  useEffect(() => {
    opacity.set(withRepeat(withTiming(0.35, { duration: 900, easing: Easing.inOut(Easing.ease) }), -1, true));
  }, [opacity]);
  const pulse = useAnimatedStyle(() => ({ opacity: opacity.get() }));
  return <Animated.View style={[{ width: 8, height: 8, borderRadius: 4, backgroundColor: color }, pulse]} />;
}

export function Progress({ value, color, track }: { value: number; color: string; track: string }) {
  const bar = { height: 4, borderRadius: 2 } as const;
  return (
    <View style={[bar, { backgroundColor: track, overflow: 'hidden', marginTop: 8, marginBottom: 2 }]}>
      <View style={[bar, { backgroundColor: color, width: `${Math.round(value * 100)}%` }]} />
    </View>
  );
}
