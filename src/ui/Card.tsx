import { createContext, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Press } from '@/ui/Press';
import { radius, space, usePalette } from '@/ui/tokens';

/** Whether something stands on a card: a box of the card's own colour could not be seen there. */
export const OnCard = createContext(false);

export type CardProps = {
  children?: ReactNode;
  /** How far its parts stand from each other, where that is more than between lines. */
  gap?: keyof typeof space;
  style?: StyleProp<ViewStyle>;
  padded?: boolean;
  onPress?: () => void;
  accessibilityLabel?: string;
};

export function Card({ children, gap = 'sm', style, padded = true, onPress, accessibilityLabel }: CardProps) {
  const palette = usePalette();
  const look = [
    styles.card,
    { backgroundColor: palette.surface },
    padded && { padding: space.lg, gap: space[gap] },
    style,
  ];
  const content = <OnCard value>{padded ? children : <View style={styles.rows}>{children}</View>}</OnCard>;
  if (!onPress) {
    return (
      <View {...(accessibilityLabel && spokenAs(accessibilityLabel))} style={look}>
        {content}
      </View>
    );
  }
  return (
    <Press onPress={onPress} accessibilityLabel={accessibilityLabel} style={look}>
      {content}
    </Press>
  );
}

/** Read out as one thing, in these words. */
const spokenAs = (label: string) => ({ accessible: true, role: 'group', 'aria-label': label }) as const;

const styles = StyleSheet.create({
  card: { borderRadius: radius.lg, borderCurve: 'continuous', overflow: 'hidden' },
  // Every row draws a line below itself; the card's edge cuts off the last one.
  rows: { marginBottom: -StyleSheet.hairlineWidth },
});
