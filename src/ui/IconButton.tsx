/*
 * Draws a round button that shows an icon without words, and a count at its upper right corner if
 * there is one. The label is therefore what a screen reader has to go by. The circle is 38 wide,
 * and `hitSlop` adds 6 on each side, which makes 50 to tap.
 */
import { StyleSheet, View } from 'react-native';
import { Icon, type IconName } from '@/ui/Icon';
import { Press } from '@/ui/Press';
import { Text } from '@/ui/Text';
import { LARGEST, usePalette } from '@/ui/tokens';

/**
 * A `badge` of 0 is neither shown nor spoken. Above 99 the eye gets "99+", but the spoken label
 * keeps the exact number, as in "Messages, 120".
 */
export type IconButtonProps = { icon: IconName; onPress?: () => void; label: string; badge?: number };

export function IconButton({ icon, onPress, label, badge }: IconButtonProps) {
  const palette = usePalette();
  return (
    <Press
      onPress={onPress}
      scaleTo={0.88}
      hitSlop={6}
      accessibilityLabel={badge ? `${label}, ${badge}` : label}
      style={[styles.button, { backgroundColor: palette.surface }]}
    >
      <Icon name={icon} size={20} color={palette.label} strokeWidth={2} />
      {!!badge && (
        <View style={[styles.badge, { backgroundColor: palette.critical, borderColor: palette.canvas }]}>
          <Text maxFontSizeMultiplier={LARGEST} style={styles.count}>
            {badge > 99 ? '99+' : badge}
          </Text>
        </View>
      )}
    </Press>
  );
}

const styles = StyleSheet.create({
  button: { width: 38, height: 38, borderRadius: 19, alignItems: 'center', justifyContent: 'center' },
  badge: {
    position: 'absolute',
    top: -3,
    right: -3,
    minWidth: 18,
    height: 18,
    borderRadius: 9,
    borderWidth: 2,
    paddingHorizontal: 4,
    alignItems: 'center',
    justifyContent: 'center',
  },
  count: { color: '#FFFFFF', fontSize: 10, lineHeight: 13, fontWeight: '700', letterSpacing: 0 },
});
