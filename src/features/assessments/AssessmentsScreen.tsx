/*
 * Lets a teacher pick a class and a term, see the work set for that pair and set more. The data
 * comes in a chain: the present year gives the classes and terms, the teaching list narrows the
 * classes, and the chosen class leads through its grade level to the subjects and the weighting.
 * When class, term, weighting and at least one subject are known, they are gathered in `place`,
 * which both makes the button appear and fills the Compose sheet. The work list itself needs just
 * a class and a term, so it does not wait for the weighting.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { View } from 'react-native';
import { gradebook } from '@/client/endpoints/gradebook';
import { weightingsQuery } from '@/features/weighting/weightingsQuery';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { ChipPick } from '@/ui/Chip';
import { Fab } from '@/ui/Fab';
import { optionsOf } from '@/ui/lists';
import { Reading, together } from '@/ui/Reading';
import { useClasses, useCurriculum, usePresentYear, useYearGroup } from '@/ui/schoolYear';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { currentTerm } from '@/ui/terms';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChosen } from '@/ui/useChosen';
import { useSheet } from '@/ui/useSheet';
import { Compose, type ComposeProps } from './Compose';
import { WorkSet } from './WorkSet';
import { workQuery } from './work';

/** What the page was opened for, where it comes from a mark book. */
export type AssessmentsScreenProps = { sectionId?: string; subjectId?: string; termId?: string };

/** The work that a class is set in a term. */
export function AssessmentsScreen({ sectionId, subjectId, termId }: AssessmentsScreenProps) {
  const maySet = useCan()('assessment:create');
  // Holds what Compose needs apart from onClose, which is supplied when the sheet is shown.
  const composing = useSheet<Omit<ComposeProps, 'onClose'>>();

  const years = usePresentYear();
  // Null and undefined differ here: null brings up the request to open a year, while undefined
  // leaves the page to Reading, which covers the years as well.
  const year = years.data;
  const classes = useClasses(year?.id);
  const teaching = useQuery({ queryKey: ['gradebook', 'teaching'], queryFn: gradebook.teaching });
  const curriculum = useCurriculum();
  // The `enabled` after the spread decides: nothing is asked before the year is known, or for
  // somebody who may not set work.
  const weightings = useQuery({ ...weightingsQuery(year?.id), enabled: !!year && maySet });

  // Without a subject, one entry for the class is enough; with one, the same entry must match
  // both. Given a single entry for class A in Maths, A alone passes and A with Art does not.
  // `everything` lets all through, and until the teaching list has arrived nothing counts as
  // taught.
  const isTaught = (sectionId: string, subjectId?: string) =>
    !!teaching.data?.everything ||
    !!teaching.data?.items.some(
      item => item.sectionId === sectionId && (!subjectId || item.subjectId === subjectId),
    );
  const offered = (classes.data ?? []).filter(({ id }) => isTaught(id));
  // The class from the route is looked up among those offered, so an id that this person does not
  // teach is not preselected.
  const [section, chooseClass] = useChosen(
    offered,
    offered.find(({ id }) => id === sectionId),
  );
  const terms = year?.terms ?? [];
  // A termId from the route goes first. One that is not in the present year is not found, and
  // currentTerm picks instead.
  const [term, chooseTerm] = useChosen(terms, terms.find(({ id }) => id === termId) ?? currentTerm(terms));

  // The class is matched to the curriculum by the sequence of its grade level. The id found this
  // way drives the year group, the weighting and the link to the weighting page, so all three stay
  // empty until the curriculum has been read.
  const gradeId = curriculum.data?.gradeLevels?.find(
    ({ sequence }) => sequence === section?.gradeLevel.sequence,
  )?.id;
  const grade = useYearGroup(gradeId);
  // The year group lists every subject of the grade; the filter keeps those that this person
  // teaches in this very class. Two classes of one grade can therefore offer different subjects.
  const subjects = section ? (grade.data?.subjects ?? []).filter(({ id }) => isTaught(section.id, id)) : [];
  // Undefined while the weightings load as well as when none is set for the grade. The banner
  // therefore checks weightings.data first, or it would flash up during loading.
  const weighting = weightings.data?.items.find(({ gradeLevel }) => gradeLevel.id === gradeId);
  const gradeName = section?.gradeLevel.name ?? '';

  /** Where work can be set: its teacher has said what it counts for. */
  const place = section &&
    term &&
    weighting &&
    subjects.length > 0 && {
      sectionId: section.id,
      sectionName: section.name,
      gradeName,
      termId: term.id,
      termName: term.name,
      subjects,
      subjectId,
      components: weighting.components,
    };

  // WorkSet and Compose name their list with the same workQuery and the same two ids. A change to
  // the arguments here has to be made there too.
  const work = useQuery({ ...workQuery(section?.id, term?.id), enabled: !!section && !!term });
  /** Without these nobody can say what work counts for, nor set any. */
  const rules = together(curriculum, grade, weightings);

  // WorkSet is told three things apart through its weighting: the components when there are some,
  // an empty list when the answers are in but none is set, and undefined when the person may not
  // set work or the answers are still out. The button and the sheet stand outside Screen, beside
  // its content.
  return (
    <>
      <Screen
        title="Assessments"
        shows={[years, classes, teaching, curriculum, grade, weightings, work]}
        gap="xl"
      >
        {year === null ? (
          <StateView icon="calendar" title="Open an academic year before setting work." />
        ) : (
          <Reading of={together(years, classes, teaching)} loading={<StateView loading />}>
            {() => (
              <>
                <View style={{ gap: space.md }}>
                  <Text variant="subhead" tone="secondary">
                    What each class is set, and what it counts for.
                  </Text>
                  <ChipPick options={optionsOf(offered)} value={section?.id} onChange={chooseClass} />
                  <ChipPick
                    options={terms.map(({ id, name }) => ({ value: id, label: name, icon: 'calendar' }))}
                    value={term?.id}
                    onChange={chooseTerm}
                  />
                </View>
                {subjects.length > 0 && weightings.data && !weighting && (
                  <Banner
                    tone="caution"
                    title={`You have not set how you weigh your marks for ${gradeName}`}
                    detail={`Work is set and marked under your own weighting. One weighting covers every class you teach in ${gradeName}.`}
                    action={{
                      label: 'Set your weighting',
                      // The banner needs subjects, and those are read by gradeId, so the page
                      // opens for the grade that the banner names.
                      onPress: () =>
                        router.push({
                          pathname: '/gradebook/weighting',
                          params: { gradeLevelId: gradeId },
                        }),
                    }}
                  />
                )}
                {maySet && <Reading of={rules} inForm loading={null} />}
                {!section ? (
                  <StateView icon="people" title="You teach no class this year" />
                ) : !term ? (
                  <StateView icon="calendar" title="This year has no terms" />
                ) : (
                  <Reading
                    of={work}
                    empty={{
                      icon: 'edit',
                      title: 'Nothing set yet',
                      detail:
                        'A term result is built from the work a class is set. Add a quiz, a project or an examination.',
                    }}
                  >
                    {({ items }) => (
                      <WorkSet
                        list={workQuery(section.id, term.id)}
                        work={items}
                        className={section.name || 'Class'}
                        weighting={
                          maySet && curriculum.data !== undefined && weightings.data
                            ? (weighting?.components ?? [])
                            : undefined
                        }
                      />
                    )}
                  </Reading>
                )}
              </>
            )}
          </Reading>
        )}
      </Screen>
      {place && <Fab label="Set work" onPress={() => composing.open(place)} />}
      {composing.show((into, close) => (
        <Compose {...into} onClose={close} />
      ))}
    </>
  );
}
