/*
 * Draws a title, with a subtitle below it if there is one, and `right` beside them, level with
 * their lower end. The top inset is added to the padding to keep the title clear of the status
 * bar, and the titles take the width that `right` leaves.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Text } from '@/ui/Text';
import { gutter, space } from '@/ui/tokens';

export type PageHeaderProps = { title: string; subtitle?: string; right?: ReactNode };

/** The title at the top of a tab. */
export function PageHeader({ title, subtitle, right }: PageHeaderProps) {
  const { top } = useSafeAreaInsets();
  return (
    <View
      style={{
        flexDirection: 'row',
        alignItems: 'flex-end',
        gap: space.md,
        paddingTop: top + space.lg,
        paddingHorizontal: gutter,
        paddingBottom: space.sm,
      }}
    >
      <View style={{ flex: 1, gap: 2 }}>
        <Text variant="display" accessibilityRole="header">
          {title}
        </Text>
        {subtitle && (
          <Text variant="subhead" tone="secondary">
            {subtitle}
          </Text>
        )}
      </View>
      {right}
    </View>
  );
}
