import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { Icon, type IconName } from '@/ui/Icon';
import { Press } from '@/ui/Press';
import { Text } from '@/ui/Text';
import { gutter, radius, space, usePalette } from '@/ui/tokens';

export type ChipProps = {
  label: string;
  selected?: boolean;
  onPress?: () => void;
  icon?: IconName;
  /** Fills the chosen one with the accent colour, for a choice that the whole page follows. */
  accent?: boolean;
};

export function Chip({ label, selected = false, onPress, icon, accent = false }: ChipProps) {
  const palette = usePalette();
  const [ground, content] = accent ? [palette.accent, palette.onAccent] : [palette.label, palette.canvas];
  const color = selected ? content : palette.label;
  return (
    <Press
      onPress={onPress}
      scaleTo={0.94}
      accessibilityState={{ selected }}
      style={[styles.chip, { backgroundColor: selected ? ground : palette.surface }]}
    >
      {icon && <Icon name={icon} size={15} color={color} strokeWidth={2.1} />}
      <Text variant="subhead" numberOfLines={1} style={{ color, fontWeight: '500' }}>
        {label}
      </Text>
    </Press>
  );
}

/** Chips that scroll sideways out to the screen's edges. */
export function ChipRow({ children }: { children?: ReactNode }) {
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.row}
      contentContainerStyle={styles.chips}
    >
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 36,
    paddingHorizontal: 14,
    borderRadius: radius.pill,
  },
  row: { flexGrow: 0, marginHorizontal: -gutter },
  chips: { gap: space.sm, paddingHorizontal: gutter },
});
