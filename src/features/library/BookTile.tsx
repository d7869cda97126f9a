/*
 * Draws a book as a tile to press: a coloured cover with letters made from the title, then the
 * title, the author and a line on whether a copy can be had. It keeps no state; what a press does
 * is up to the caller.
 */
import { StyleSheet, View } from 'react-native';
import type { LibraryItem } from '@/client/endpoints/library';
import { useI18n } from '@/i18n/app';
import { shortDate } from '@/ui/dates';
import { hueFor } from '@/ui/hueFor';
import { Press } from '@/ui/Press';
import { Text } from '@/ui/Text';
import { HUES, radius, usePalette } from '@/ui/tokens';
import { initialsOf } from './suggestBooks';

/** A book with a cover of its own colour, and whether it can be had. */
export function BookTile({ book, onPress }: { book: LibraryItem; onPress: () => void }) {
  const { t, locale } = useI18n();
  const palette = usePalette();
  const { title, author, availableCount, copyCount, returnsOn } = book;
  // Decides both the tone and the wording of the last line. With no copy in, the wording depends
  // on returnsOn: a known day is named, otherwise the line says that all are out.
  const isIn = availableCount > 0;
  // A missing author is drawn as a no-break space, so the line keeps its height and the text below
  // it stays level with that of neighbouring tiles. The spoken label leaves the author out
  // instead.
  return (
    <Press
      onPress={onPress}
      accessibilityLabel={[title, author].filter(Boolean).join(', ')}
      style={[styles.tile, { backgroundColor: palette.surface }]}
    >
      <View style={[styles.cover, { backgroundColor: HUES[hueFor(title)][0] }]}>
        <Text variant="title1" style={styles.initials}>
          {initialsOf(title)}
        </Text>
      </View>
      <View style={styles.words}>
        <Text variant="headline" numberOfLines={2}>
          {title}
        </Text>
        <Text variant="footnote" tone="secondary" numberOfLines={1}>
          {author || '\u00A0'}
        </Text>
        <Text variant="footnote" tone={isIn ? 'positive' : 'tertiary'} numberOfLines={2}>
          {isIn
            ? t('library.onShelf', { available: availableCount, total: copyCount })
            : returnsOn
              ? t('library.outBack', { date: shortDate(returnsOn, locale) })
              : t('library.allOut')}
        </Text>
      </View>
    </Press>
  );
}

/**
 * Hiding the overflow clips the square cover to the rounded corners of the tile.
 */
const styles = StyleSheet.create({
  tile: { flex: 1, borderRadius: radius.lg, borderCurve: 'continuous', overflow: 'hidden' },
  cover: { height: 84, alignItems: 'center', justifyContent: 'center' },
  initials: { color: '#FFFFFF' },
  words: { flex: 1, padding: 12, gap: 3 },
});
