/*
 * Draws the large head of a page, and small tiles that each show a figure with its label. The two
 * parts don't call each other and share just the stylesheet: whoever uses them places the tiles,
 * for instance as children of the head, below the titles. Optional parts of the head leave no
 * empty row behind when they are missing.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { FittingText } from '@/ui/FittingText';
import { IconButton } from '@/ui/IconButton';
import { Press } from '@/ui/Press';
import type { Action } from '@/ui/Section';
import { Text } from '@/ui/Text';
import { gutter, LARGEST, radius, space, usePalette } from '@/ui/tokens';
import { NOTHING } from '@/ui/words';

export type HeroProps = {
  eyebrow?: string;
  title: string;
  subtitle?: string;
  right?: ReactNode;
  /**
   * The label is spoken but not shown, since the button has nothing on it but a chevron.
   */
  back?: Action;
  children?: ReactNode;
};

/** The large header of the home screens. */
export function Hero({ eyebrow, title, subtitle, right, back, children }: HeroProps) {
  // The inset is added to the head's own distance, so that the status bar doesn't cover the first
  // row: with an inset of 47, the content begins at 47 plus `space.md`.
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.hero, { paddingTop: top + space.md }]}>
      {back && (
        <View style={styles.back}>
          <IconButton icon="chevronLeft" label={back.label} onPress={back.onPress} />
        </View>
      )}
      <View style={styles.titleRow}>
        <View style={styles.titles}>
          {eyebrow && (
            <Text
              variant="eyebrow"
              tone="secondary"
              numberOfLines={1}
              maxFontSizeMultiplier={LARGEST}
              style={styles.eyebrow}
            >
              {eyebrow}
            </Text>
          )}
          <Text
            variant="largeTitle"
            accessibilityRole="header"
            numberOfLines={2}
            maxFontSizeMultiplier={LARGEST}
          >
            {title}
          </Text>
          {subtitle && (
            <Text variant="subhead" tone="secondary" numberOfLines={2}>
              {subtitle}
            </Text>
          )}
        </View>
        {right}
      </View>
      {children}
    </View>
  );
}

export type HeroStatProps = {
  label: string;
  /** None where nobody knows it. */
  value: string | number | undefined;
  /**
   * Without it the tile is announced as a summary, not as a button.
   */
  onPress?: () => void;
};

/**
 * The label "Open" and the value 3 are read out together as "Open, 3". The default steps in for
 * undefined alone, so a 0 is still shown as 0. A long figure becomes smaller to stay on its one
 * line.
 */
export function HeroStat({ label, value = NOTHING, onPress }: HeroStatProps) {
  const palette = usePalette();
  return (
    <Press
      onPress={onPress}
      scaleTo={0.95}
      accessibilityRole={onPress ? 'button' : 'summary'}
      accessibilityLabel={`${label}, ${value}`}
      style={[styles.stat, { backgroundColor: palette.surface }]}
    >
      <Text variant="title2" numberOfLines={1} adjustsFontSizeToFit style={styles.figures}>
        {value}
      </Text>
      <FittingText variant="caption" tone="secondary">
        {label}
      </FittingText>
    </Press>
  );
}

/**
 * `titles` takes the width that `right` leaves, so a long title wraps inside the row. Tiles side
 * by side in a row share it equally through `flex: 1`.
 */
const styles = StyleSheet.create({
  hero: { paddingHorizontal: gutter, paddingBottom: space.sm, gap: space.lg },
  back: { alignItems: 'flex-start' },
  titleRow: { flexDirection: 'row', alignItems: 'flex-end', gap: space.md },
  titles: { flex: 1, gap: 2 },
  eyebrow: { textTransform: 'uppercase' },
  stat: {
    flex: 1,
    paddingVertical: space.md,
    paddingHorizontal: 14,
    gap: 1,
    borderRadius: radius.lg,
    borderCurve: 'continuous',
  },
  figures: { fontVariant: ['tabular-nums'] },
});
