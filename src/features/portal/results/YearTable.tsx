/*
 * Draws the marks of a year as a grid of flex rows that scrolls sideways. Nothing but the styles
 * aligns the columns: the header and the subject rows use the same widths in the same order,
 * namely the name, a figure for each term, one for the year, and the letter. Terms and perTerm are
 * matched by position, so they must have the same length and order.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { useI18n } from '@/i18n/app';
import { Pill } from '@/ui/Pill';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import type { AnnualCard } from './reportCard';
import { percentOf } from './results';

/** The marks of a year, a row for each subject and a column for each term. */
export function YearTable({ card: { terms, subjects } }: { card: AnnualCard }) {
  const { t } = useI18n();
  const { separator } = usePalette();
  // The empty views in the header hold the places of the name and the letter. A letter turns
  // critical only when isPassing is exactly false; null keeps the positive tone.
  return (
    <Section title={t('reportCard.subjects')}>
      <ScrollView horizontal contentContainerStyle={styles.table}>
        <View style={styles.rows}>
          <View style={styles.row}>
            <View style={styles.name} />
            {[...terms.map(({ name }) => name), t('reportCard.year')].map((label, column) => (
              <Text key={column} variant="caption" tone="secondary" numberOfLines={2} style={styles.figure}>
                {label}
              </Text>
            ))}
            <View style={styles.letter} />
          </View>
          {subjects.map(({ id, name, perTerm, yearPercent, letter, isPassing }) => (
            <View key={id} style={[styles.row, styles.ruled, { borderTopColor: separator }]}>
              <Text variant="subhead" numberOfLines={2} style={styles.name}>
                {name}
              </Text>
              {perTerm.map((percent, term) => (
                <Text key={term} variant="footnote" tone="secondary" style={styles.figure}>
                  {percentOf(percent, 1)}
                </Text>
              ))}
              <Text variant="footnote" style={[styles.figure, { fontWeight: '600' }]}>
                {percentOf(yearPercent, 1)}
              </Text>
              <View style={styles.letter}>
                {letter && <Pill label={letter} tone={isPassing === false ? 'critical' : 'positive'} />}
              </View>
            </View>
          ))}
        </View>
      </ScrollView>
    </Section>
  );
}

/**
 * With three terms a row needs at least 110 + 4 × 64 + 44 = 410 points besides the padding, and
 * scrolls on a narrower screen. On a wider one, minWidth and flexGrow stretch the table and the
 * name takes the spare width.
 */
const styles = StyleSheet.create({
  table: { minWidth: '100%', paddingHorizontal: space.lg },
  rows: { flexGrow: 1 },
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 44, paddingVertical: space.sm },
  ruled: { borderTopWidth: StyleSheet.hairlineWidth },
  name: { flex: 1, minWidth: 110 },
  figure: { width: 64, textAlign: 'right', fontVariant: ['tabular-nums'] },
  letter: { width: 44, alignItems: 'flex-end' },
});
