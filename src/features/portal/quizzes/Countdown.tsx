/*
 * Shows the whole minutes left until a moment in a bar that keeps clear of the bottom inset, and
 * refreshes them on a timer.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useI18n } from '@/i18n/app';
import { Icon } from '@/ui/Icon';
import { Pill } from '@/ui/Pill';
import { Text } from '@/ui/Text';
import { gutter, space, usePalette } from '@/ui/tokens';
import { minutesLeft } from './quiz';

/**
 * Minutes are rounded up, so the bar may show a passed minute for up to 15 seconds more.
 */
const EVERY_MS = 15_000;

/** The time that is left, in sight below whatever question is being answered. */
export function Countdown({ expiresAt }: { expiresAt: string }) {
  const { t } = useI18n();
  const palette = usePalette();
  const { bottom } = useSafeAreaInsets();
  const [minutes, setMinutes] = useState(() => minutesLeft(expiresAt));
  // A new expiry restarts the timer, but the number would stay old until the first tick; QuizPaper
  // avoids that by keying the bar on the expiry.
  useEffect(() => {
    const ticking = setInterval(() => setMinutes(minutesLeft(expiresAt)), EVERY_MS);
    return () => clearInterval(ticking);
  }, [expiresAt]);
  // The warning mark appears at 2 minutes and stays on when the time is up.
  return (
    <View
      accessibilityRole="timer"
      style={[styles.bar, { borderTopColor: palette.separator, paddingBottom: space.md + bottom }]}
    >
      <Icon name="clock" size={20} color={palette.secondaryLabel} />
      <Text variant="headline" style={{ flex: 1 }}>
        {minutes > 0 ? t('quiz.timeLeft', { minutes }) : t('quiz.timeUp')}
      </Text>
      {minutes <= 2 && <Pill tone="critical" label="!" />}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: gutter,
    paddingTop: space.md,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
});
