/*
 * Draws a count with its icon and label as a tile that can be pressed, tinted while it is the
 * chosen filter. It keeps no state: the parent says whether it is active and changes the filter in
 * onPress.
 */
import { StyleSheet } from 'react-native';
import { FittingText } from '@/ui/FittingText';
import { Icon, type IconName } from '@/ui/Icon';
import { Press } from '@/ui/Press';
import { Text } from '@/ui/Text';
import { HUES, radius, usePalette, type HueName } from '@/ui/tokens';

interface StatusTileProps {
  hue: HueName;
  icon: IconName;
  value: number;
  label: string;
  active: boolean;
  /** Two fill a line, for names that would be too long for a quarter. */
  isHalf: boolean;
  onPress: () => void;
}

/** How much there is of one state, and the way to see only that. */
export function StatusTile({ hue, icon, value, label, active, isHalf, onPress }: StatusTileProps) {
  const { surface } = usePalette();
  // Has to be a six-digit hex colour, because the active background appends 1F to it as alpha: 31
  // of 255, about 12%.
  const [color] = HUES[hue];
  return (
    <Press
      accessibilityLabel={`${label}, ${value}`}
      accessibilityState={{ selected: active }}
      onPress={onPress}
      style={[
        styles.tile,
        isHalf && { flexBasis: '40%' },
        active
          ? { borderColor: color, backgroundColor: `${color}1F` }
          : { borderColor: surface, backgroundColor: surface },
      ]}
    >
      <Icon name={icon} size={18} color={color} />
      <Text variant="title2" style={styles.value}>
        {value}
      </Text>
      <FittingText variant="caption" tone="secondary">
        {label}
      </FittingText>
    </Press>
  );
}

/**
 * The border is equally wide in both states and only changes colour, so choosing a tile moves
 * nothing. With isHalf, two bases of 40% fit a line and a third would make 120%, so it wraps; flex
 * then stretches each pair to the full width.
 */
const styles = StyleSheet.create({
  tile: {
    flex: 1,
    gap: 2,
    paddingVertical: 10,
    paddingHorizontal: 5,
    borderWidth: 1.5,
    borderRadius: radius.lg,
    borderCurve: 'continuous',
  },
  value: { fontVariant: ['lining-nums', 'tabular-nums'] },
});
