/*
 * Heads a year with its label, its class and a band of totals over the courses given. The totals
 * are worked out anew on each render by sum and drawn by Figure; without courses the heading
 * stands alone. A current year sets the chapters covered against those there are, while a past one
 * gives only their number.
 */
import { StyleSheet, View } from 'react-native';
import { useWebT } from '@/i18n/web';
import { FittingText } from '@/ui/FittingText';
import { FadeIn } from '@/ui/Rise';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';
import { classOf, progressOf, type CourseYear, type MyCourse } from './course';

/**
 * countOf picks a number from the counts of one course, or works one out from them; an empty list
 * adds up to 0.
 */
const sum = (courses: readonly MyCourse[], countOf: (counts: MyCourse['counts']) => number) =>
  courses.reduce((total, { counts }) => total + countOf(counts), 0);

/** A year in figures. */
export function YearSummary({ year, courses }: { year: CourseYear; courses: readonly MyCourse[] }) {
  const t = useWebT('portal.courses');
  const { surface } = usePalette();
  const chapters = sum(courses, ({ units }) => units);
  // progressOf caps each subject at its own chapters before the adding, so covered cannot pass
  // chapters. With 9 covered of 6 and 2 of 5 this gives 6 + 2 = 8 of 11; the raw counts would give
  // 11.
  const covered = sum(courses, counts => progressOf(counts).covered);
  return (
    <FadeIn style={{ gap: space.md }}>
      <View style={{ paddingHorizontal: space.xs }}>
        <Text variant="footnote" tone="secondary">
          {`${t(year.isCurrent ? 'thisYear' : 'pastYear')} · ${year.label}`}
        </Text>
        <Text variant="title2" accessibilityRole="header">
          {classOf(year)}
        </Text>
      </View>
      {courses.length > 0 && (
        <View style={[styles.band, { backgroundColor: surface }]}>
          <Figure value={courses.length} label={t('statSubjects')} />
          {chapters > 0 &&
            (year.isCurrent ? (
              <Figure value={covered} of={`/ ${chapters}`} label={t('statCovered')} />
            ) : (
              <Figure value={chapters} label={t('statChapters')} />
            ))}
          <Figure value={sum(courses, ({ resources }) => resources)} label={t('statMaterials')} />
        </View>
      )}
    </FadeIn>
  );
}

/**
 * A const may stand below its use here, because YearSummary runs only after the module has loaded.
 */
const Figure = ({ value, of, label }: { value: number; of?: string; label: string }) => (
  <View style={styles.figure}>
    <Text variant="title2" style={styles.digits}>
      {value}
      {of && (
        <Text variant="subhead" tone="secondary">
          {` ${of}`}
        </Text>
      )}
    </Text>
    <FittingText variant="caption" tone="secondary">
      {label}
    </FittingText>
  </View>
);

const styles = StyleSheet.create({
  band: {
    flexDirection: 'row',
    gap: space.md,
    padding: space.lg,
    borderRadius: radius.lg,
    borderCurve: 'continuous',
  },
  figure: { flexGrow: 1, flexShrink: 1 },
  digits: { fontVariant: ['lining-nums', 'tabular-nums'] },
});
