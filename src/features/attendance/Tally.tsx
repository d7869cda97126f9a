/*
 * Shows four counts side by side: the first three register marks and the pupils without one. It
 * only displays what tallyOf counted.
 */
import { View } from 'react-native';
import { REGISTER_MARKS } from '@/features/attendance/marks';
import type { tallyOf } from '@/features/attendance/register';
import { useI18n } from '@/i18n/app';
import { Text, type TextTone } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';

/** How many pupils are there, and how many are still to be marked. */
export function Tally({ tally }: { tally: ReturnType<typeof tallyOf> }) {
  const { t } = useI18n();
  const palette = usePalette();
  // tallyOf creates a key at the first pupil it counts, so a missing key means zero.
  const unmarked = tally.unmarked ?? 0;
  // The slice depends on the order of REGISTER_MARKS: present, absent, late. Other marks get no
  // figure, so with 25 present, 2 absent, 1 late, 1 sick and 1 unmarked the four numbers add up to
  // 29 of 30.
  return (
    <View
      style={{
        flexDirection: 'row',
        gap: space.xs,
        padding: space.md,
        borderRadius: radius.lg,
        borderCurve: 'continuous',
        backgroundColor: palette.surface,
      }}
    >
      {REGISTER_MARKS.slice(0, 3).map(({ value, label, tone }) => (
        <Count key={value} count={tally[value] ?? 0} label={t(label)} tone={tone} />
      ))}
      <Count count={unmarked} label={t('register.notMarked')} tone={unmarked ? 'caution' : 'secondary'} />
    </View>
  );
}

/**
 * Marked accessible so that a screen reader takes number and label as one element.
 */
function Count({ count, label, tone }: { count: number; label: string; tone: TextTone }) {
  return (
    <View accessible style={{ flex: 1, alignItems: 'center' }}>
      <Text variant="number" tone={tone}>
        {count}
      </Text>
      <Text variant="caption" tone="secondary" numberOfLines={2} style={{ textAlign: 'center' }}>
        {label}
      </Text>
    </View>
  );
}
