import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ButtonPair } from '@/ui/ButtonPair';
import { Text } from '@/ui/Text';
import { gutter, space, usePalette } from '@/ui/tokens';

export type TickBarProps = {
  /** What is ticked or waits to be done, in words. */
  label?: string;
  /** The `Button`s for it. */
  children: ReactNode;
};

/**
 * What can be done with the ticked rows (`useTicks`), or with a page that is written at length, as the `footer` of
 * their `Screen`: in reach from everywhere on it.
 */
export function TickBar({ label, children }: TickBarProps) {
  const palette = usePalette();
  const { bottom } = useSafeAreaInsets();
  return (
    <View
      style={[
        styles.bar,
        {
          backgroundColor: palette.surface,
          borderTopColor: palette.separator,
          paddingBottom: Math.max(bottom, space.md),
        },
      ]}
    >
      {label && (
        <Text variant="footnote" tone="secondary" accessibilityLiveRegion="polite">
          {label}
        </Text>
      )}
      <ButtonPair>{children}</ButtonPair>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    gap: space.sm,
    paddingHorizontal: gutter,
    paddingTop: space.md,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
});
