/*
 * Shows the subjects of one child, one school year at a time. The screen reads them all in a
 * single query, and Subjects filters them by the chosen year, so a change of year needs no new
 * request. A subject opens its own page only if it has a curriculumId.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { courses } from '@/client/endpoints/app';
import { childPage } from '@/features/portal/pages';
import { Siblings } from '@/features/portal/Siblings';
import { Pending } from '@/features/portal/Pending';
import { useI18n } from '@/i18n/app';
import { useWebT } from '@/i18n/web';
import { Banner } from '@/ui/Banner';
import { FadeIn } from '@/ui/Rise';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { space } from '@/ui/tokens';
import { yearsOf, type MyCourses } from './course';
import { SubjectCard } from './SubjectCard';
import { YearStrip } from './YearStrip';
import { YearSummary } from './YearSummary';

/** The subjects that a child takes, and took in earlier years. */
export function CoursesScreen({ studentId }: { studentId: string }) {
  const { t } = useI18n();
  const answer = useQuery({
    queryKey: ['courses', studentId],
    queryFn: () => courses.mine<MyCourses>(studentId),
  });
  // Siblings stands outside Pending, so the way to another child does not hang on this child's
  // subjects being read.
  return (
    <Screen title={t('courses.title')} shows={[answer]} gap="xl">
      <Siblings studentId={studentId} />
      <Pending query={answer}>{mine => <Subjects mine={mine} studentId={studentId} />}</Pending>
    </Screen>
  );
}

function Subjects({ mine, studentId }: { mine: MyCourses; studentId: string }) {
  const t = useWebT('portal.courses');
  const [picked, setPicked] = useState<string>();
  const years = yearsOf(mine);
  // The picked year comes first, then the current one, then the first in the list. A picked id
  // that is no longer there falls through in the same way. Without any years this is undefined,
  // and the filter below matches nothing.
  const year = years.find(({ id }) => id === picked) ?? years.find(({ isCurrent }) => isCurrent) ?? years[0];
  const shown = mine.items.filter(({ academicYear }) => academicYear.id === year?.id);
  // More than one year means that years[0] exists, so year is set where the strip reads it. With
  // no subjects at all, two years still give the message about the year, because another year can
  // be picked.
  return (
    <>
      {years.length > 1 && <YearStrip years={years} shown={year!.id} onShow={setPicked} />}
      {year && <YearSummary key={year.id} year={year} courses={shown} />}
      {year && !year.isCurrent && <Banner icon="lock" detail={t('yearOver')} />}
      {mine.items.length === 0 && years.length < 2 ? (
        <StateView icon="book" title={t('noSubjects')} detail={t('noSubjectsBody')} />
      ) : (
        shown.length === 0 && (
          <StateView icon="book" title={t('noSubjectsYear')} detail={t('noSubjectsYearBody')} />
        )
      )}
      <View style={{ gap: space.md }}>
        {shown.map((course, index) => (
          <FadeIn key={course.id} index={index}>
            <SubjectCard
              course={course}
              onOpen={
                course.curriculumId
                  ? () => router.push(childPage(studentId, 'courses', course.id))
                  : undefined
              }
            />
          </FadeIn>
        ))}
      </View>
    </>
  );
}
