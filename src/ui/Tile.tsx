/*
 * Draws tiles that can be pressed and the grid that holds them. A Tile fills the slot it is put
 * in, while TileGrid sets the width of the slots and staggers the entrance by passing each child's
 * position to FadeIn.
 */
import { Children, isValidElement, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { FittingText } from '@/ui/FittingText';
import { IconBadge, type IconName } from '@/ui/Icon';
import { Press } from '@/ui/Press';
import { FadeIn } from '@/ui/Rise';
import { Text } from '@/ui/Text';
import { LARGEST, radius, space, usePalette, type HueName } from '@/ui/tokens';

export type TileProps = {
  icon: IconName;
  hue?: HueName;
  label: string;
  detail?: string;
  onPress?: () => void;
  /**
   * Zero is treated like none: the badge is left out, and so is the number in the spoken label. A
   * label "Fees" with 3 is read as "Fees, 3".
   */
  count?: number;
};

export function Tile({ icon, hue, label, detail, onPress, count }: TileProps) {
  const palette = usePalette();
  return (
    <Press
      onPress={onPress}
      accessibilityLabel={[label, detail, count].filter(Boolean).join(', ')}
      style={[styles.tile, { backgroundColor: palette.surface }]}
    >
      <View style={styles.top}>
        <IconBadge icon={icon} hue={hue} size={36} />
        {!!count && (
          <View style={[styles.count, { backgroundColor: palette.critical }]}>
            <Text variant="caption" maxFontSizeMultiplier={LARGEST} style={styles.countText}>
              {count}
            </Text>
          </View>
        )}
      </View>
      <FittingText variant="headline">{label}</FittingText>
      {detail && (
        <Text variant="footnote" tone="secondary">
          {detail}
        </Text>
      )}
    </Press>
  );
}

/** Tiles that enter one after another, in two columns unless `single`. */
export function TileGrid({ single = false, children }: { single?: boolean; children?: ReactNode }) {
  // `toArray` drops null and false, so tiles left out by a condition take neither a slot nor a
  // turn in the entrance. A child that is itself a FadeIn is kept as it is, as wrapping it would
  // fade it twice.
  return (
    <View style={single ? styles.column : styles.grid}>
      {Children.toArray(children).map((tile, index) => (
        <View key={isValidElement(tile) ? tile.key : index} style={!single && styles.slot}>
          {isValidElement(tile) && tile.type === FadeIn ? (
            tile
          ) : (
            <FadeIn index={index} style={styles.filling}>
              {tile}
            </FadeIn>
          )}
        </View>
      ))}
    </View>
  );
}

/**
 * Two slots of 48.4% leave 3.2% of the width, which `space-between` turns into the gutter. At 50%
 * any gap between them would push the second tile onto the next line. `filling` lets a short tile
 * grow to the height of its neighbour.
 */
const styles = StyleSheet.create({
  tile: {
    flex: 1,
    minHeight: 124,
    padding: 14,
    gap: 3,
    borderRadius: radius.lg,
    borderCurve: 'continuous',
  },
  top: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    justifyContent: 'space-between',
    marginBottom: 7,
  },
  count: {
    minWidth: 22,
    height: 22,
    borderRadius: 11,
    paddingHorizontal: 7,
    alignItems: 'center',
    justifyContent: 'center',
  },
  countText: { color: '#FFFFFF', fontWeight: '700' },
  grid: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: space.md },
  column: { gap: space.md },
  slot: { width: '48.4%' },
  filling: { flexGrow: 1 },
});
