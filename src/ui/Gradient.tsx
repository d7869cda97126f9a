/*
 * Draws its children on a gradient that runs from the top left corner to the bottom right. Its
 * colours are `colors` if given, else those of the hue, else the palette's `brand`.
 */
import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { HUES, usePalette, type HueName } from '@/ui/tokens';

export type GradientProps = {
  hue?: HueName;
  colors?: readonly [string, string, ...string[]];
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

export function Gradient({ hue, colors, style, children }: GradientProps) {
  const { brand } = usePalette();
  return (
    <LinearGradient
      colors={colors ?? (hue ? HUES[hue] : brand)}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 1 }}
      style={style}
    >
      {children}
    </LinearGradient>
  );
}
