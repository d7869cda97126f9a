/*
 * Turns a MyCourse into a card that can lead to the subject. Its counts feed two things:
 * progressOf gives the percentage and the bar, and dotted joins the counts above zero into a line
 * of contents. A locked subject gets a pill instead of the percentage and no bar, and without
 * onOpen the contents give way to a fixed sentence.
 */
import { StyleSheet, View } from 'react-native';
import { useWebT } from '@/i18n/web';
import { Card } from '@/ui/Card';
import { FittingText } from '@/ui/FittingText';
import { Icon } from '@/ui/Icon';
import { Pill } from '@/ui/Pill';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';
import { dotted } from '@/ui/words';
import { progressOf, type MyCourse } from './course';
import { CoveredBar } from './CoveredBar';

interface SubjectCardProps {
  course: MyCourse;
  /** None where there is nothing to see. */
  onOpen?: () => void;
}

/** One subject: who teaches it, how far the class has got, and what is in it. */
export function SubjectCard({ course, onOpen }: SubjectCardProps) {
  const t = useWebT('portal.courses');
  const palette = usePalette();
  const { subject, isLocked, counts } = course;
  const teacher = course.teacherName ?? t('noTeacherYet');
  const progress = progressOf(counts);

  // A count of zero passes false instead of words: 3 resources, 0 assignments and 1 quiz leave
  // words for the first and the last only.
  const inIt = dotted(
    counts.resources > 0 && t('countToRead', { count: counts.resources }),
    counts.assignments > 0 && t('countWork', { count: counts.assignments }),
    counts.quizzes > 0 && t('countQuizzes', { count: counts.quizzes }),
  );
  // A locked subject has no bar, so its number of chapters is told here instead.
  const content = dotted(
    isLocked && counts.units > 0 && t('countChapters', { count: counts.units }),
    inIt || t('nothingInIt'),
  );

  // The bar needs only chapters, the percentage needs one covered: at 0 of 8 the bar stands
  // without a "0%" beside it. The monogram spreads the name into code points, so that a first
  // character made of two UTF-16 units is not cut in half.
  return (
    <Card onPress={onOpen} accessibilityLabel={`${subject.name}, ${teacher}`} gap="md">
      <View style={styles.head}>
        <View style={[styles.monogram, { backgroundColor: palette.canvas }]}>
          <Text variant="title2" tone="accent">
            {[...subject.name][0]}
          </Text>
        </View>
        <View style={{ flex: 1 }}>
          <FittingText variant="headline">{subject.name}</FittingText>
          <Text variant="footnote" tone="secondary" numberOfLines={1}>
            {teacher}
          </Text>
        </View>
        {isLocked ? (
          <Pill label={t('closed')} />
        ) : (
          progress.covered > 0 && (
            <Text variant="headline" style={{ fontVariant: ['tabular-nums'] }}>{`${progress.percent}%`}</Text>
          )
        )}
        {onOpen && <Icon name="chevron" size={17} color={palette.tertiaryLabel} strokeWidth={2.2} />}
      </View>
      {progress.total > 0 && !isLocked && (
        <CoveredBar progress={progress} label={t('progressShort', progress)} />
      )}
      <Text variant="footnote" tone="secondary">
        {onOpen ? content : t('nothingKept')}
      </Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  monogram: {
    width: 44,
    height: 44,
    borderRadius: radius.md,
    borderCurve: 'continuous',
    alignItems: 'center',
    justifyContent: 'center',
  },
});
