/*
 * Lists where marks can be opened. The teaching list decides who sees what: with everything set,
 * OfficeClasses gets all the classes, and otherwise lessonsOf joins the taught items to their
 * classes and Lessons draws them. The active year comes first, since its id picks the classes and
 * its term must exist before either list is shown.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import type { ClassSection } from '@/client/endpoints/academic';
import { gradebook } from '@/client/endpoints/app';
import type { TeachingList } from '@/client/endpoints/gradebook';
import { useActiveYear } from '@/features/gradebook/activeYear';
import { OfficeClasses } from '@/features/gradebook/OfficeClasses';
import { useI18n } from '@/i18n/app';
import { compareNames } from '@/ui/names';
import { Reading, together } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { useClasses } from '@/ui/schoolYear';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { byGrade } from '@/ui/terms';

/** Where marks begin: what a teacher teaches, or every class for the office. */
export function MarksClasses() {
  const { t } = useI18n();
  const activeYear = useActiveYear();
  // The defaults cover the time before the year has loaded, when data is undefined, so both names
  // can be read without a check.
  const { year = null, term = null } = activeYear.data ?? {};
  const teaching = useQuery({ queryKey: ['gradebook', 'teaching'], queryFn: () => gradebook.teaching() });
  // The year id is undefined until the active year is known, and the hook is still called then, as
  // hooks must run in the same order on every render.
  const classes = useClasses(year?.id);

  // A loaded year without a term ends in the first branch. The term! in the lists below depends on
  // that check staying in front of them.
  return (
    <Screen title={t('marks.title')} shows={[activeYear, teaching, classes]}>
      {activeYear.data && !term ? (
        <StateView icon="calendar" title={t('marks.noTerm')} />
      ) : (
        <Reading of={together(activeYear, teaching, classes)}>
          {([, taught, sections]) =>
            taught.everything ? (
              <OfficeClasses sections={sections} termName={term!.name} />
            ) : (
              <Lessons lessons={lessonsOf(taught, sections)} termName={term!.name} />
            )
          }
        </Reading>
      )}
    </Screen>
  );
}

/**
 * The prop takes its type from lessonsOf, so a change to what that returns is checked here too.
 */
function Lessons({ lessons, termName }: { lessons: ReturnType<typeof lessonsOf>; termName: string }) {
  const { t } = useI18n();
  if (!lessons.length) return <StateView icon="chart" title={t('marks.noClasses')} />;
  // One class can have several subjects and one subject several classes, so the row key joins both
  // ids. An empty class name gives way to the sectionName of the taught item.
  return (
    <Section title={t('marks.yourClasses')} footer={termName}>
      {lessons.map(({ sectionId, subjectId, subjectName, section, sectionName }) => (
        <Row
          key={`${sectionId} ${subjectId}`}
          title={subjectName ?? '—'}
          detail={section.name || (sectionName ?? undefined)}
          onPress={() => router.push({ pathname: '/gradebook/book', params: { sectionId, subjectId } })}
        />
      ))}
    </Section>
  );
}

/** What somebody teaches in these classes, the youngest first. */
function lessonsOf({ items }: TeachingList, sections: readonly ClassSection[]) {
  // Indexed by id once, so that each taught item finds its class without a search through the
  // list.
  const sectionOf = new Map(sections.map(section => [section.id, section]));
  // flatMap drops and joins in one step: an empty array adds nothing, an object adds one lesson.
  // It also makes a new array, so the sort, which works in place, leaves the query's cached items
  // alone. Two lessons of equal grade are put in order by subject name, a missing name counting as
  // ''.
  return items
    .flatMap(item => {
      // A taught item whose class is not among the given sections finds nothing here and gets no
      // row.
      const section = sectionOf.get(item.sectionId);
      return section ? { ...item, section } : [];
    })
    .sort((a, b) => byGrade(a.section, b.section) || compareNames(a.subjectName ?? '', b.subjectName ?? ''));
}
