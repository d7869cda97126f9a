/*
 * Sets a passage apart in italics behind a bar in the accent colour, so that it stands out from
 * the text around it.
 */
import { View } from 'react-native';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';

/** What a pupil or a parent wrote. */
export function Quote({ children }: { children: string }) {
  const { accent } = usePalette();
  return (
    <View style={{ borderLeftWidth: 3, borderLeftColor: accent, paddingLeft: space.md }}>
      <Text variant="callout" style={{ fontStyle: 'italic' }}>
        {children}
      </Text>
    </View>
  );
}
