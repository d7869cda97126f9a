import { ScrollView, View } from 'react-native';
import { tap } from '@/device/haptics';
import { GLYPHS } from '@/ui/glyphs';
import { Icon, IconBadge, IconHalo, type IconName } from '@/ui/Icon';
import { Press } from '@/ui/Press';
import { FadeIn } from '@/ui/Rise';
import { Text } from '@/ui/Text';
import { HUES, type, usePalette, useTheme, type HueName, type TypeVariant } from '@/ui/tokens';

export default function Gallery() {
  const palette = usePalette();
  const { theme, setTheme } = useTheme();
  return (
    <ScrollView style={{ backgroundColor: palette.canvas }} contentContainerStyle={{ padding: 16, gap: 12 }}>
      <Press onPress={() => setTheme(theme === 'dark' ? 'light' : 'dark')}>
        <Text>{theme}</Text>
      </Press>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
        {(Object.keys(GLYPHS) as IconName[]).map((name, index) => (
          <FadeIn key={name} index={index} style={{ width: 56, alignItems: 'center' }}>
            <Icon name={name} size={30} color={palette.label} />
            <Text variant="caption" tone="secondary" numberOfLines={1}>
              {name}
            </Text>
          </FadeIn>
        ))}
      </View>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
        {(Object.keys(HUES) as HueName[]).map(hue => (
          <IconBadge key={hue} icon="book" hue={hue} />
        ))}
        <IconHalo icon="bell" color={palette.accent} />
      </View>
      {(Object.keys(type) as TypeVariant[]).map(variant => (
        <Text key={variant} variant={variant}>
          {variant} 1,234 ሰላም
        </Text>
      ))}
      <Press onPress={tap} style={{ padding: 16, backgroundColor: palette.surface }}>
        <Text>Press</Text>
      </Press>
    </ScrollView>
  );
}
