import { useQuery } from '@tanstack/react-query';
import { router, Stack } from 'expo-router';
import type { ClassSection } from '@/client/endpoints/academic';
import { academic, gradebook } from '@/client/endpoints/app';
import type { TeachingList } from '@/client/endpoints/gradebook';
import { useActiveYear } from '@/features/gradebook/activeYear';
import { Failed } from '@/ui/Failed';
import { OfficeClasses } from '@/features/gradebook/OfficeClasses';
import { useI18n } from '@/i18n/app';
import { byGrade } from '@/ui/lists';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';

/** Where marks begin: what a teacher teaches, or every class for the office. */
export function MarksClasses() {
  const { t } = useI18n();
  const activeYear = useActiveYear();
  const { year = null, term = null } = activeYear.data ?? {};
  const teaching = useQuery({ queryKey: ['gradebook', 'teaching'], queryFn: () => gradebook.teaching() });
  const classes = useQuery({
    queryKey: ['academic', 'classes', year?.id],
    queryFn: () => academic.classes(year!.id),
    enabled: !!year,
  });

  const title = <Stack.Screen options={{ title: t('marks.title') }} />;
  const failed = [activeYear, teaching, classes].find(({ data, error }) => !data && error);
  const isLoading = !activeYear.data || !teaching.data || (year && !classes.data);
  if (failed || isLoading || !term) {
    return (
      <Screen>
        {title}
        {failed ? (
          <Failed
            error={failed.error}
            retry={() => {
              activeYear.refetch();
              teaching.refetch();
              if (year) classes.refetch();
            }}
          />
        ) : isLoading ? (
          <StateView loading />
        ) : (
          <StateView icon="calendar" title={t('marks.noTerm')} />
        )}
      </Screen>
    );
  }

  const sections = classes.data?.items ?? [];
  if (teaching.data.everything) {
    return (
      <>
        {title}
        <OfficeClasses
          sections={sections}
          termName={term.name}
          refreshing={classes.isRefetching}
          onRefresh={classes.refetch}
        />
      </>
    );
  }
  const lessons = lessonsOf(teaching.data, sections);
  return (
    <Screen refreshing={teaching.isRefetching} onRefresh={teaching.refetch}>
      {title}
      {lessons.length ? (
        <Section title={t('marks.yourClasses')} footer={term.name}>
          {lessons.map(({ sectionId, subjectId, subjectName, section, sectionName }) => (
            <Row
              key={`${sectionId} ${subjectId}`}
              title={subjectName ?? '—'}
              detail={section.name || (sectionName ?? undefined)}
              onPress={() => router.push({ pathname: '/gradebook/book', params: { sectionId, subjectId } })}
            />
          ))}
        </Section>
      ) : (
        <StateView icon="chart" title={t('marks.noClasses')} />
      )}
    </Screen>
  );
}

/** What somebody teaches in these classes, the youngest first. */
function lessonsOf({ items }: TeachingList, sections: readonly ClassSection[]) {
  const sectionOf = new Map(sections.map(section => [section.id, section]));
  return items
    .flatMap(item => {
      const section = sectionOf.get(item.sectionId);
      return section ? { ...item, section } : [];
    })
    .sort(
      (a, b) => byGrade(a.section, b.section) || (a.subjectName ?? '').localeCompare(b.subjectName ?? ''),
    );
}
