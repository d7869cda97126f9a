/*
 * Shows titled groups of rows as one flat list. The sections are unrolled into lines, a title and
 * then its rows, and `LongList` decides which lines are drawn. No view surrounds a section, so
 * each row brings its own piece of the card: the background, and round corners where it is the
 * first or the last.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { LongList } from '@/ui/LongList';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';

export type LongSectionsProps<Item> = {
  sections: readonly { key: string; title: string; items: readonly Item[] }[];
  /**
   * Rows and titles end up in one list, so a row's key must differ from those of all other rows
   * and from the `key` of each section.
   */
  keyOf: (item: Item) => string;
  children: (item: Item) => ReactNode;
};

/** Sections of rows that together can be of any length: like a `LongList`, all of them are drawn only near the sight. */
export function LongSections<Item>({ sections, keyOf, children: draw }: LongSectionsProps<Item>) {
  const { surface } = usePalette();
  // Sections of 2 rows and 1 row become five lines: title, row, row, title, row. A row that is
  // alone is both first and last, and so round at all four corners; a section without rows still
  // shows its title.
  const lines = sections.flatMap(({ key, title, items }, section) => [
    { key, title, isFirst: section === 0 },
    ...items.map((item, place) => ({
      key: keyOf(item),
      item,
      top: place === 0 && styles.top,
      bottom: place === items.length - 1 && styles.bottom,
    })),
  ]);
  return (
    <LongList items={lines} keyOf={({ key }) => key}>
      {line =>
        'item' in line ? (
          <View style={[styles.row, { backgroundColor: surface }, line.top, line.bottom]}>
            <View style={line.bottom && styles.last}>{draw(line.item)}</View>
          </View>
        ) : (
          <Text variant="title3" role="heading" style={[styles.title, line.isFirst && styles.firstTitle]}>
            {line.title}
          </Text>
        )
      }
    </LongList>
  );
}

const styles = StyleSheet.create({
  title: { paddingHorizontal: space.xs, paddingTop: 32, paddingBottom: 10 },
  firstTitle: { paddingTop: 0 },
  row: { overflow: 'hidden' },
  // As on a `Card`, the edge cuts off the line below the last row.
  last: { marginBottom: -StyleSheet.hairlineWidth },
  top: { borderTopLeftRadius: radius.lg, borderTopRightRadius: radius.lg, borderCurve: 'continuous' },
  bottom: {
    borderBottomLeftRadius: radius.lg,
    borderBottomRightRadius: radius.lg,
    borderCurve: 'continuous',
  },
});
