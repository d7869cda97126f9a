/*
 * Shows one subject of one child under three tabs: chapters, set work and quizzes. CourseScreen
 * owns the query and the open tab, and Pending calls draw once the detail is there. draw builds
 * the chapter list and gives the same one to Head, which measures progress, and to Chapters, which
 * shows it. A locked subject gets a notice and passes the lock on to its quiz rows, while the
 * chapters and the work are drawn as before.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { courses } from '@/client/endpoints/app';
import { childPage } from '@/features/portal/pages';
import { Pending } from '@/features/portal/Pending';
import { useI18n } from '@/i18n/app';
import { useWebT } from '@/i18n/web';
import { useReadAgain } from '@/shell/useReadAgain';
import { Card } from '@/ui/Card';
import { shortDate } from '@/ui/dates';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { Text } from '@/ui/Text';
import { Chapters } from './Chapters';
import { chaptersOf, progressOf, type Chapter, type MyCourseDetail } from './course';
import { CoveredBar } from './CoveredBar';
import { QuizRow } from './QuizRow';

interface CourseScreenProps {
  studentId: string;
  courseId: string;
}

/**
 * Each value needs an option in Segmented and a branch in draw; without the branch its tab would
 * open on nothing.
 */
type Tab = 'chapters' | 'work' | 'quizzes';

/** One subject of a child: its chapters, the work that is set and the quizzes. */
export function CourseScreen({ studentId, courseId }: CourseScreenProps) {
  const { t } = useI18n();
  const w = useWebT('portal.course');
  // Kept out here and not in what Pending draws, so the open tab outlasts a spinner or an error in
  // its place.
  const [tab, setTab] = useState<Tab>('chapters');
  // Begins with the key of the subjects list, ['courses', studentId], so invalidating that key
  // reaches this entry as well. The same array goes to useReadAgain, which keeps the two from
  // drifting apart.
  const queryKey = ['courses', studentId, courseId];
  const course = useQuery({ queryKey, queryFn: () => courses.one<MyCourseDetail>(studentId, courseId) });
  // A try that was running may have ended since, and opening the quiz would take another one.
  useReadAgain(queryKey);

  // Called as a function to render and not mounted as a component, so hooks belong above it. A
  // quiz is opened with courseId among its parameters, since its path names only the student and
  // the quiz.
  const draw = (detail: MyCourseDetail) => {
    const { isLocked, assignments, quizzes } = detail;
    const chapters = chaptersOf(detail, {
      title: w('forTheSubject'),
      description: w('everythingElseBody'),
    });
    // Three entries add " · 3" to the label; an empty list leaves the label bare, with no zero.
    const counted = (label: string, list: readonly unknown[]) =>
      list.length ? `${label} · ${list.length}` : label;
    return (
      <>
        <Head detail={detail} chapters={chapters} />
        {isLocked && (
          <Section>
            <Row icon="shield" hue="slate" sentences title={t('courses.locked')} />
          </Section>
        )}
        <Segmented
          value={tab}
          onChange={setTab}
          options={[
            { value: 'chapters', label: w('tabChapters') },
            { value: 'work', label: counted(t('courses.homework'), assignments) },
            { value: 'quizzes', label: counted(t('courses.quizzes'), quizzes) },
          ]}
        />
        {tab === 'chapters' && <Chapters chapters={chapters} />}
        {tab === 'work' && (
          <Work assignments={assignments} onSeeAll={() => router.push(childPage(studentId, 'work'))} />
        )}
        {tab === 'quizzes' && (
          <Section>
            {quizzes.length === 0 && <Row title={t('courses.noQuizzes')} />}
            {quizzes.map(quiz => (
              <QuizRow
                key={quiz.id}
                quiz={quiz}
                locked={isLocked}
                onOpen={() =>
                  router.push({ pathname: childPage(studentId, 'quizzes', quiz.id), params: { courseId } })
                }
              />
            ))}
          </Section>
        )}
      </>
    );
  };

  // Until the subject has been read, the general title stands in for its name.
  return (
    <Screen title={course.data?.subject.name ?? t('courses.title')} shows={[course]} gap="xl">
      <Pending query={course}>{draw}</Pending>
    </Screen>
  );
}

function Head({ detail, chapters }: { detail: MyCourseDetail; chapters: readonly Chapter[] }) {
  const w = useWebT('portal.course');
  // What has no number is not a chapter to get through. Four numbered chapters with one covered,
  // and one entry without a number, count as 1 of 4 and not 1 of 5.
  const numbered = chapters.filter(({ number }) => number !== null);
  // A total of zero hides both the percentage and the bar, so a subject without numbered chapters
  // does not read as 0%.
  const progress = progressOf({
    units: numbered.length,
    covered: numbered.filter(({ coveredOn }) => coveredOn).length,
  });
  return (
    <Card>
      <Text variant="caption" tone="secondary">
        {detail.subject.code}
      </Text>
      <Text variant="headline">{detail.teacherName ?? w('noTeacherShort')}</Text>
      {progress.total > 0 && (
        <>
          <Text variant="number">{`${progress.percent}%`}</Text>
          <CoveredBar progress={progress} label={w('progress', progress)} />
        </>
      )}
    </Card>
  );
}

interface WorkProps {
  assignments: MyCourseDetail['assignments'];
  onSeeAll: () => void;
}

function Work({ assignments, onSeeAll }: WorkProps) {
  const { t, locale } = useI18n();
  const w = useWebT('portal.course');
  // The link to all work is offered only where something is set; otherwise one row says that there
  // is nothing.
  return (
    <Section action={assignments.length ? { label: t('common.seeAll'), onPress: onSeeAll } : undefined}>
      {assignments.length === 0 && <Row sentences title={w('nothingSet')} detail={w('nothingSetBody')} />}
      {assignments.map(({ id, title, dueAt, mine }) => {
        // No record of the student's own, or one without a submission time, counts as not handed
        // in: the row is amber and has no pill.
        const isHandedIn = !!mine?.submittedAt;
        return (
          <Row
            key={id}
            icon="pencil"
            hue={isHandedIn ? 'green' : 'amber'}
            title={title}
            detail={t('family.due', { date: shortDate(dueAt, locale) })}
            accessory={isHandedIn && <Pill tone="positive" label={t('family.done')} />}
          />
        );
      })}
    </Section>
  );
}
