import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Press } from '@/ui/Press';
import { radius, space, usePalette } from '@/ui/tokens';

export type CardProps = {
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
  padded?: boolean;
  onPress?: () => void;
  accessibilityLabel?: string;
};

export function Card({ children, style, padded = true, onPress, accessibilityLabel }: CardProps) {
  const palette = usePalette();
  const look = [styles.card, { backgroundColor: palette.surface }, padded && styles.padded, style];
  if (!onPress) return <View style={look}>{children}</View>;
  return (
    <Press onPress={onPress} accessibilityLabel={accessibilityLabel} style={look}>
      {children}
    </Press>
  );
}

const styles = StyleSheet.create({
  card: { borderRadius: radius.lg, borderCurve: 'continuous', overflow: 'hidden' },
  padded: { padding: space.lg, gap: space.sm },
});
