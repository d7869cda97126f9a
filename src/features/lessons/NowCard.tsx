/*
 * Presents one lesson as a prominent card, either running with progress and minutes left, or
 * coming up with a countdown. The caller decides which by the live flag; the card does not check
 * it against the clock. Both forms take their figures from the clock reading passed in and hold no
 * timer, so they move on only when the parent renders them with a new reading.
 */
import { StyleSheet, View } from 'react-native';
import { lessonProgress, minutesUntil, type SchoolClockReading } from '@/domain/schoolClock';
import { useWebT } from '@/i18n/web';
import { Card } from '@/ui/Card';
import { clock as timeOfDay } from '@/ui/dates';
import { Text } from '@/ui/Text';
import { usePalette } from '@/ui/tokens';
import { spanOf, type LessonItem } from './lesson';
import { FLAG, LiveDot, Progress, TRACK_ON_ACCENT } from './parts';

interface NowCardProps {
  lesson: LessonItem;
  /** Whether the lesson is on; otherwise it is the next one. */
  live: boolean;
  clock: SchoolClockReading;
}

/**
 * The two forms are separate components, so when a lesson starts React replaces one with the
 * other, and the pulsing dot is mounted only while the lesson is live.
 */
export const NowCard = ({ live, ...rest }: NowCardProps) =>
  live ? <Running {...rest} /> : <Coming {...rest} />;

function Running({ lesson, clock }: Omit<NowCardProps, 'live'>) {
  const t = useWebT('lessonNow');
  const palette = usePalette();
  // The card's ground is the accent colour, so the texts, dot and bar all take this colour
  // explicitly; the default text colours are meant for other grounds.
  const color = palette.onAccent;
  // Built once and used twice, in the spoken label and in the bottom line, so both give the same
  // count. It counts to the end of the lesson, whereas the coming card counts to the start.
  const left = t('minutesLeft', { count: minutesUntil(lesson.endsAt, clock) });
  return (
    <Card
      accessibilityLabel={`${t('now')}: ${lesson.title}, ${left}`}
      style={{ backgroundColor: palette.accent, gap: 4 }}
    >
      <View style={[styles.top, { marginBottom: 4 }]}>
        <View style={styles.flag}>
          <LiveDot color={color} />
          <Text variant="footnote" style={[FLAG, { color }]}>
            {t('now')}
          </Text>
        </View>
        <Text variant="subhead" style={[styles.figures, { color, opacity: 0.85 }]}>
          {spanOf(lesson)}
        </Text>
      </View>
      <Text variant="title1" numberOfLines={1} style={{ color }}>
        {lesson.title}
      </Text>
      {lesson.detail && (
        <Text variant="subhead" numberOfLines={1} style={{ color, opacity: 0.85 }}>
          {lesson.detail}
        </Text>
      )}
      <Progress
        value={lessonProgress(lesson.startsAt, lesson.endsAt, clock)}
        color={color}
        track={TRACK_ON_ACCENT}
      />
      <Text variant="footnote" style={[styles.figures, { color, opacity: 0.9 }]}>
        {left} · {t('endsAt', { time: timeOfDay(lesson.endsAt) })}
      </Text>
    </Card>
  );
}

/**
 * Has no spoken label of its own and no progress bar, since nothing has elapsed yet.
 */
function Coming({ lesson, clock }: Omit<NowCardProps, 'live'>) {
  const t = useWebT('lessonNow');
  const palette = usePalette();
  // The countdown shows from 1 to 60 minutes: 60 gives "startsIn", while 61 gives plain "next".
  // Zero or less also gives "next", so no countdown of 0 or below is displayed.
  const minutes = minutesUntil(lesson.startsAt, clock);
  return (
    <Card style={{ backgroundColor: palette.accentSoft, gap: 4 }}>
      <View style={styles.top}>
        <Text variant="footnote" tone="accent" style={FLAG}>
          {minutes > 0 && minutes <= 60 ? t('startsIn', { count: minutes }) : t('next')}
        </Text>
        <Text variant="subhead" tone="secondary" style={styles.figures}>
          {spanOf(lesson)}
        </Text>
      </View>
      <Text variant="title2" numberOfLines={1}>
        {lesson.title}
      </Text>
      {lesson.detail && (
        <Text variant="subhead" tone="secondary" numberOfLines={1}>
          {lesson.detail}
        </Text>
      )}
    </Card>
  );
}

/**
 * Tabular digits share one width, so times and counts do not shift sideways as the minutes change.
 */
const styles = StyleSheet.create({
  top: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  flag: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  figures: { fontVariant: ['tabular-nums'] },
});
