/*
 * Groups part of a page under an optional heading row, with an optional note below, and lets the
 * whole group enter through `Rise`. The children stand on one card unless the caller asks for them
 * plain. It keeps no state: a tap on the action goes through `tapped` to the caller's handler.
 */
import type { ReactNode } from 'react';
import { Pressable, View } from 'react-native';
import { Card } from '@/ui/Card';
import { Rise } from '@/ui/Rise';
import { tapped } from '@/ui/tapped';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';

export type Action = { label: string; onPress: () => void };

export type SectionProps = {
  title?: string;
  action?: Action;
  /**
   * An empty text counts as none, so no blank line is left below the card.
   */
  footer?: string;
  children?: ReactNode;
  /** Leaves the children as they stand instead of putting them on one card. */
  plain?: boolean;
};

/**
 * The heading row is drawn for a title or an action alone. Its left half takes all the free width
 * even without a title, which keeps the action at the right edge. The card is asked for no
 * padding, so children bring their own.
 */
export function Section({ title, action, footer, children, plain = false }: SectionProps) {
  return (
    <Rise distance={10} duration={360} style={{ gap: 10 }}>
      {(title || action) && (
        <View
          style={{
            flexDirection: 'row',
            alignItems: 'flex-end',
            gap: space.md,
            paddingHorizontal: space.xs,
          }}
        >
          <View style={{ flex: 1 }}>
            {title && (
              <Text variant="title3" accessibilityRole="header">
                {title}
              </Text>
            )}
          </View>
          {action && (
            <Pressable
              accessibilityRole="button"
              hitSlop={12}
              onPress={tapped(action.onPress)}
              style={({ pressed }) => ({ opacity: pressed ? 0.45 : 1 })}
            >
              <Text variant="subhead" tone="accent">
                {action.label}
              </Text>
            </Pressable>
          )}
        </View>
      )}
      {plain ? children : <Card padded={false}>{children}</Card>}
      {!!footer && (
        <Text variant="footnote" tone="secondary" style={{ paddingHorizontal: space.lg }}>
          {footer}
        </Text>
      )}
    </Rise>
  );
}
