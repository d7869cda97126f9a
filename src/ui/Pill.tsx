import { View } from 'react-native';
import { Icon, type IconName } from '@/ui/Icon';
import { Text } from '@/ui/Text';
import { TONES, type Tone } from '@/ui/tone';
import { radius, usePalette } from '@/ui/tokens';

export type PillProps = { label: string; tone?: Tone; icon?: IconName };

export function Pill({ label, tone = 'neutral', icon }: PillProps) {
  const palette = usePalette();
  const color = palette[TONES[tone].foreground];
  return (
    <View
      style={{
        flexDirection: 'row',
        alignItems: 'center',
        alignSelf: 'flex-start',
        gap: 4,
        paddingHorizontal: 9,
        paddingVertical: 3,
        borderRadius: radius.pill,
        backgroundColor: palette[TONES[tone].ground],
      }}
    >
      {icon && <Icon name={icon} size={12} color={color} strokeWidth={2.4} />}
      <Text variant="caption" numberOfLines={1} style={{ color, fontWeight: '600', flexShrink: 1 }}>
        {label}
      </Text>
    </View>
  );
}
