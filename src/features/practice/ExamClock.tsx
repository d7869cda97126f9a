import { useNavigation } from 'expo-router';
import { useEffect, useLayoutEffect, useState } from 'react';
import { Text } from '@/ui/Text';
import { gutter, space } from '@/ui/tokens';
import { clockText } from './time';

export const TICK_MS = 500;
const LAST_MINUTES = 5 * 60_000;

/** The time that is left, in the page's header bar for as long as this is drawn on the page. */
export function ExamClock({ timeLeft }: { timeLeft: () => number }) {
  const navigation = useNavigation();
  useLayoutEffect(() => {
    const headerRight = () => <Face timeLeft={timeLeft} />;
    navigation.setOptions({
      headerRight,
      headerRightContainerStyle: { paddingRight: gutter },
      // Only a browser asks for this: there a long title would run into the clock.
      headerTitleContainerStyle: { paddingRight: space.xxl },
    });
    return () => navigation.setOptions({ headerRight: undefined });
  }, [navigation, timeLeft]);
  return null;
}

function Face({ timeLeft }: { timeLeft: () => number }) {
  const [left, setLeft] = useState(timeLeft);
  useEffect(() => {
    const ticking = setInterval(() => setLeft(timeLeft()), TICK_MS);
    return () => clearInterval(ticking);
  }, [timeLeft]);
  return (
    <Text
      variant="headline"
      tone={left < LAST_MINUTES ? 'critical' : 'label'}
      accessibilityRole="timer"
      style={{ fontVariant: ['tabular-nums'] }}
    >
      {clockText(left)}
    </Text>
  );
}
