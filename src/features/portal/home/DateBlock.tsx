/*
 * Shows the month above the day number on a small tinted leaf, or a calendar badge when the given
 * day yields no month.
 */
import { StyleSheet, View } from 'react-native';
import { useI18n } from '@/i18n/app';
import { dateInLocale, platformLocale, readDay } from '@/ui/calendar';
import { FittingText } from '@/ui/FittingText';
import { IconBadge } from '@/ui/Icon';
import { Text } from '@/ui/Text';
import { LARGEST, usePalette } from '@/ui/tokens';

/** A day as a leaf of a calendar. */
export function DateBlock({ iso }: { iso?: string | null }) {
  const { locale } = useI18n();
  const palette = usePalette();
  const date = readDay(iso ?? '');
  // The reader's locale is tried first and British English second, so a locale that gives no month
  // still leaves a readable leaf. A missing day goes in as an empty string; when neither attempt
  // gives a month, the badge returns early and the day number below is not drawn.
  const month = dateInLocale(date, platformLocale(locale), 'month') ?? dateInLocale(date, 'en-GB', 'month');
  if (!month) return <IconBadge icon="calendar" hue="violet" size={40} />;
  return (
    <View style={[styles.leaf, { backgroundColor: palette.accentSoft }]}>
      <FittingText tone="accent" maxFontSizeMultiplier={LARGEST} style={styles.month}>
        {month.toUpperCase()}
      </FittingText>
      <Text tone="accent" maxFontSizeMultiplier={LARGEST} style={styles.day}>
        {date.getDate()}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  leaf: {
    width: 40,
    height: 44,
    borderRadius: 11,
    borderCurve: 'continuous',
    alignItems: 'center',
    justifyContent: 'center',
  },
  month: { fontSize: 10, lineHeight: 12, fontWeight: '600' },
  day: { fontSize: 18, lineHeight: 21, fontWeight: '600' },
});
