/*
 * Draws a list of similar form rows that can be edited, added and removed. It keeps no state: each
 * action builds a new array and passes it to `onChange`, and the caller has to hand that back as
 * `rows` for it to show. What a row looks like is left to `children`.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/ui/Button';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';

type RepeaterProps<Item> = {
  label: string;
  rows: readonly Item[];
  /** What "Add another" adds. */
  blank: Item;
  /**
   * Limits adding alone: at `max` rows the button disappears, but a longer list is still shown
   * whole. There is no lower limit, so the last row can be removed too.
   */
  max: number;
  onChange: (rows: Item[]) => void;
  /**
   * `set` merges, so the fields not named keep their values. It builds on the rows of the current
   * render, which is why fields that change together belong in one call.
   */
  children: (row: Item, set: (change: Partial<Item>) => void) => ReactNode;
};

/** Rows of fields of which there can be more and fewer. */
export function Repeater<Item>({ label, rows, blank, max, onChange, children }: RepeaterProps<Item>) {
  const { separator } = usePalette();
  return (
    <View style={styles.list}>
      <Text variant="headline">{label}</Text>
      {rows.map((row, place) => (
        <View key={place} style={[styles.row, { borderLeftColor: separator }]}>
          {children(row, change => onChange(rows.with(place, { ...row, ...change })))}
          <Button
            compact
            variant="plain"
            label="Remove"
            style={styles.remove}
            onPress={() => onChange(rows.filter((_, other) => other !== place))}
          />
        </View>
      ))}
      {rows.length < max && (
        <Button
          compact
          variant="plain"
          icon="plus"
          label="Add another"
          onPress={() => onChange([...rows, blank])}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.md },
  row: { gap: space.md, paddingLeft: space.md, borderLeftWidth: 2 },
  remove: { alignSelf: 'flex-end' },
});
