import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/Text';
import { usePalette } from '@/ui/tokens';

/** The sender of a notice as a seal: the letters of the last two words, as an office is named by them. */
export function Initials({ name, size }: { name: string; size: number }) {
  const palette = usePalette();
  const letters = name
    .split(/\s+/)
    .filter(Boolean)
    .slice(-2)
    .map(([first]) => first!.toUpperCase());
  return (
    <View
      aria-hidden
      style={{
        width: size,
        height: size,
        borderRadius: size / 2,
        borderWidth: StyleSheet.hairlineWidth,
        borderColor: palette.separator,
        backgroundColor: palette.surface,
        alignItems: 'center',
        justifyContent: 'center',
      }}
    >
      <Text tone="secondary" style={{ fontSize: size * 0.36, lineHeight: size * 0.5, fontWeight: '600' }}>
        {letters.join('')}
      </Text>
    </View>
  );
}
