import { StyleSheet, View } from 'react-native';
import { Icon, type IconName } from '@/ui/Icon';
import { Text } from '@/ui/Text';
import { TONES, type Tone } from '@/ui/tone';
import { radius, usePalette } from '@/ui/tokens';

export type PillProps = {
  label: string;
  tone?: Tone;
  icon?: IconName;
  /** Goes on below where the line is too short, for a name that is to be read whole. */
  wraps?: boolean;
};

/** A status in a word or two. */
export function Pill({ label, tone = 'neutral', icon, wraps = false }: PillProps) {
  const palette = usePalette();
  const color = palette[TONES[tone].foreground];
  return (
    // The outer view lets a row centre the pill and a column keep it from stretching.
    <View style={[styles.place, wraps && { maxWidth: '100%' }]}>
      <View style={[styles.pill, { backgroundColor: palette[TONES[tone].ground] }]}>
        {icon && <Icon name={icon} size={12} color={color} strokeWidth={2.4} />}
        <Text variant="caption" numberOfLines={wraps ? undefined : 1} style={[styles.label, { color }]}>
          {label}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  place: { flexDirection: 'row' },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    flexShrink: 1,
    gap: 4,
    paddingHorizontal: 9,
    paddingVertical: 3,
    borderRadius: radius.pill,
  },
  label: { fontWeight: '600', flexShrink: 1 },
});
