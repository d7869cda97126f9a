import { StyleSheet, View } from 'react-native';
import { useI18n } from '@/i18n/app';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import type { Fact } from './decisions';

/** What is known about a thing to decide, one below the other; the values can be copied. */
export function Facts({ facts }: { facts: Fact[] }) {
  const { t } = useI18n();
  const palette = usePalette();
  return (
    <Section>
      {facts.map(([label, value], index) => (
        <View
          // A form may ask two questions in the same words.
          key={index}
          style={[
            styles.fact,
            index < facts.length - 1 && {
              borderBottomWidth: StyleSheet.hairlineWidth,
              borderBottomColor: palette.separator,
            },
          ]}
        >
          <Text variant="footnote" tone="secondary">
            {label.startsWith('approvals.') ? t(label) : label}
          </Text>
          <Text selectable>{value}</Text>
        </View>
      ))}
    </Section>
  );
}

const styles = StyleSheet.create({
  fact: { gap: 2, paddingHorizontal: space.lg, paddingVertical: space.md },
});
