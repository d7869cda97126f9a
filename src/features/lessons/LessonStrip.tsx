/*
 * Lays out a day's lessons as a horizontal strip of cards and scrolls to the one that is on, or
 * else the next. The clock reading and weekday go through placeLessons, which settles the current
 * and next lesson and the phase of the others. From that each card gets a single place, and the
 * place alone decides its colours, fading and labels. When the clock moves on, the places are
 * worked out afresh, and the strip scrolls again only if the focused position or the card width
 * has changed.
 */
import { useEffect, useRef } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { spokenChoice } from '@/device/spoken';
import { lessonProgress, type SchoolClockReading } from '@/domain/schoolClock';
import { useWebT } from '@/i18n/web';
import { Text } from '@/ui/Text';
import { gutter, radius, space, usePalette } from '@/ui/tokens';
import { placeLessons, spanOf, type LessonItem } from './lesson';
import { FLAG, LiveDot, Progress, TRACK_ON_ACCENT } from './parts';

/** Of a card, with letters of the usual size: it grows with them. */
const WIDTH = 148;
/**
 * Used both for the layout gap and for the scroll sum, which would drift by more with each card if
 * the two differed.
 */
const GAP = space.md;

interface LessonStripProps {
  /**
   * Current and next are matched by object identity, so placing and drawing must use the same
   * objects; copies with equal ids would not match.
   */
  lessons: readonly LessonItem[];
  /** The weekday that the lessons belong to. */
  isoDay: number;
  clock: SchoolClockReading;
}

/** The lessons of a day side by side, with the one that is on or next in view. */
export function LessonStrip({ lessons, isoDay, clock }: LessonStripProps) {
  const strip = useRef<ScrollView>(null);
  // Never narrower than the base: a font scale of 0.85 keeps 148, while 1.5 gives 222.
  const width = WIDTH * Math.max(1, useWindowDimensions().fontScale);
  const { current, next, phaseOf } = placeLessons(lessons, clock, isoDay);
  // Null-safe on purpose: once the day has neither a current nor a next lesson, the position falls
  // back to 0 and no scroll is made.
  const focus = current ?? next;
  const position = focus ? lessons.indexOf(focus) : 0;

  useEffect(() => {
    // Stopping one gap short leaves a strip of the previous card, as wide as the gutter, in view
    // as a sign that there is more to the left. For position 2 and width 148 the target is 2 ×
    // (148 + GAP) − GAP, that is 296 + GAP. Position 0 needs no scroll.
    if (position > 0) strip.current?.scrollTo({ x: position * (width + GAP) - GAP, animated: true });
  }, [position, width]);

  return (
    <ScrollView
      ref={strip}
      horizontal
      role="list"
      showsHorizontalScrollIndicator={false}
      style={{ marginHorizontal: -gutter }}
      contentContainerStyle={{ paddingHorizontal: gutter, paddingVertical: 4, gap: GAP }}
    >
      {lessons.map(lesson => (
        <LessonCard
          key={lesson.id}
          lesson={lesson}
          width={width}
          place={
            lesson === current
              ? 'now'
              : lesson === next
                ? 'next'
                : phaseOf(lesson) === 'done'
                  ? 'done'
                  : 'later'
          }
          clock={clock}
        />
      ))}
    </ScrollView>
  );
}

interface LessonCardProps {
  lesson: LessonItem;
  width: number;
  /**
   * Settled in this order: now, next, done, then later for whatever remains. A card therefore has
   * exactly one place even if its phase would suggest another.
   */
  place: 'now' | 'next' | 'done' | 'later';
  clock: SchoolClockReading;
}

function LessonCard({ lesson, width, place, clock }: LessonCardProps) {
  const t = useWebT('lessonNow');
  const palette = usePalette();
  const isNow = place === 'now';
  // Undefined unless the lesson is on, so other cards keep the text colours of their variant or
  // tone.
  const color = isNow ? palette.onAccent : undefined;
  // Full accent for now, soft accent for next, plain surface for the rest. Done and later share
  // the surface and differ by opacity.
  const ground = isNow ? palette.accent : place === 'next' ? palette.accentSoft : palette.surface;
  // Also colours the flag word, so the time and "now" or "next" match. The secondary colour
  // applies to done and later cards, which have no flag.
  const timeColor = color ?? (place === 'next' ? palette.accent : palette.secondaryLabel);
  return (
    <View
      accessible
      role="listitem"
      aria-label={isNow ? `${t('now')}: ${lesson.title}` : lesson.title}
      {...spokenChoice(isNow, 'listitem')}
      style={[styles.card, { width, backgroundColor: ground, opacity: place === 'done' ? 0.5 : 1 }]}
    >
      <View style={styles.top}>
        <Text variant="footnote" style={[styles.time, { color: timeColor }]}>
          {spanOf(lesson)}
        </Text>
        {isNow && <LiveDot color={palette.onAccent} />}
      </View>
      <Text variant="headline" numberOfLines={2} style={isNow && { color, fontWeight: '700' }}>
        {lesson.title}
      </Text>
      {lesson.detail && (
        <Text variant="footnote" tone="secondary" numberOfLines={1} style={isNow && { color, opacity: 0.85 }}>
          {lesson.detail}
        </Text>
      )}
      {isNow && (
        <Progress
          value={lessonProgress(lesson.startsAt, lesson.endsAt, clock)}
          color={palette.onAccent}
          track={TRACK_ON_ACCENT}
        />
      )}
      {(isNow || place === 'next') && (
        <Text variant="footnote" style={[FLAG, { color: timeColor }]}>
          {t(isNow ? 'now' : 'next')}
        </Text>
      )}
      {place === 'done' && (
        <Text variant="caption" tone="secondary">
          {t('done')}
        </Text>
      )}
    </View>
  );
}

/**
 * A minimum height rather than a fixed one lets a card grow with a two-line title or enlarged
 * text.
 */
const styles = StyleSheet.create({
  card: {
    minHeight: 112,
    borderRadius: radius.lg,
    borderCurve: 'continuous',
    padding: 14,
    gap: 3,
  },
  top: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  time: { fontWeight: '600', fontVariant: ['tabular-nums'] },
});
