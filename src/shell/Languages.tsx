import { View } from 'react-native';
import { LOCALE_NAMES, LOCALES, useI18n } from '@/i18n/app';
import { Press } from '@/ui/Press';
import { firstTapOnly } from '@/ui/tapped';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';

/** The choice of language at the foot of every page that is open to people without an account. */
export function Languages() {
  const { locale, pick } = useI18n();
  return (
    <View
      style={{
        flexDirection: 'row',
        flexWrap: 'wrap',
        justifyContent: 'center',
        columnGap: space.lg,
        rowGap: space.sm,
      }}
    >
      {LOCALES.map(each => (
        <Press
          key={each}
          hitSlop={8}
          accessibilityState={{ selected: each === locale }}
          // Whoever taps the button before this page twice would read on in a language that they may not know.
          onPress={firstTapOnly(() => pick(each))}
        >
          <Text variant="footnote" tone={each === locale ? 'accent' : 'secondary'}>
            {LOCALE_NAMES[each]}
          </Text>
        </Press>
      ))}
    </View>
  );
}
