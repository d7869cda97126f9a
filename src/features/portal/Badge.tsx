/*
 * Draws a small pill with a label and, if given, an icon, coloured from a single hue. The ground
 * is that hue made translucent, and the words and icon share a darker or lighter mix of it,
 * depending on the theme.
 */
import { StyleSheet, View } from 'react-native';
import { Icon, type IconName } from '@/ui/Icon';
import { mixedColour } from '@/ui/mixedColour';
import { Text } from '@/ui/Text';
import { HUES, radius, useIsDark, type HueName } from '@/ui/tokens';

interface BadgeProps {
  hue: HueName;
  icon?: IconName;
  label: string;
}

/** What something belongs to, in the colour of that. */
export function Badge({ hue, icon, label }: BadgeProps) {
  const isDark = useIsDark();
  // Only the first colour of the hue is used. It has to be written as # and six digits, because
  // two more are appended below for the opacity.
  const [ground] = HUES[hue];
  // Small words need more contrast than the hue itself has.
  const color = isDark ? mixedColour(ground, '#FFFFFF', 0.6) : mixedColour(ground, '#000000', 0.2);
  // The last two hex digits are the alpha: 4D is 77 of 255, about 30 %, on dark, and 1F is 31 of
  // 255, about 12 %, on light. A long label shrinks and is cut to one line.
  return (
    <View style={[styles.badge, { backgroundColor: `${ground}${isDark ? '4D' : '1F'}` }]}>
      {icon && <Icon name={icon} size={12} color={color} />}
      <Text variant="caption" numberOfLines={1} style={[styles.label, { color }]}>
        {label}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  badge: {
    flexDirection: 'row',
    alignItems: 'center',
    flexShrink: 1,
    gap: 4,
    paddingHorizontal: 9,
    paddingVertical: 3,
    borderRadius: radius.pill,
  },
  label: { flexShrink: 1, fontWeight: '700' },
});
