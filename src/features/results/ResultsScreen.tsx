/*
 * Lets staff pick a class and a term of the present school year and shows the results of that
 * pair. The year is read first, since the classes are looked up by its id and the terms come with
 * it. Once a class and a term are chosen, their cards and the readiness report are read and passed
 * to ClassResults, which is mounted afresh for each pair.
 */
import { useQuery } from '@tanstack/react-query';
import { View } from 'react-native';
import { useReadiness } from '@/features/gradebook/readiness';
import { lackingResults } from '@/features/results/classResults';
import { ClassResults } from '@/features/results/ClassResults';
import { resultsQuery } from '@/features/results/resultsQuery';
import { ChipPick } from '@/ui/Chip';
import { optionsOf } from '@/ui/lists';
import { Reading, together } from '@/ui/Reading';
import { usePresentYear, useClasses } from '@/ui/schoolYear';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { currentTerm } from '@/ui/terms';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChosen } from '@/ui/useChosen';

/** Takes the results of a class from its teachers by way of the office to the families. */
export function ResultsScreen() {
  const years = usePresentYear();
  // Null means that there is no year and brings the notice to open one. Undefined is a different
  // case, without an answer yet, and is left to Reading.
  const year = years.data;
  const classes = useClasses(year?.id);
  const terms = year?.terms ?? [];
  const [term, chooseTerm] = useChosen(terms, currentTerm(terms));
  const [section, chooseClass] = useChosen(classes.data);
  // Either id may still be undefined when the options are built, so `enabled` holds the query back
  // until both a class and a term are chosen.
  const results = useQuery({
    ...resultsQuery(section?.id, term?.id),
    enabled: !!section && !!term,
  });
  // The term is passed only when a class is chosen too, so the empty section id never goes along
  // with a term. Until the first fetch has ended, ClassResults gets undefined for `lacking`, which
  // differs from the empty text for nothing lacking.
  const readiness = useReadiness({ sectionId: section?.id ?? '', termId: section && term?.id });

  return (
    <Screen title="Results" shows={[years, classes, results, readiness]}>
      {year === null ? (
        <StateView icon="calendar" title="Open an academic year before issuing results." />
      ) : (
        <Reading of={together(years, classes)}>
          {([, choice]) => (
            <>
              <View style={{ gap: space.md }}>
                <Text variant="subhead" tone="secondary">
                  A class moves along the chain together, and every step records who signed it.
                </Text>
                <ChipPick options={optionsOf(choice)} value={section?.id} onChange={chooseClass} />
                <ChipPick
                  options={terms.map(({ id, name }) => ({ value: id, label: name, icon: 'calendar' }))}
                  value={term?.id}
                  onChange={chooseTerm}
                />
              </View>
              {section && term ? (
                <Reading of={results} loading={6}>
                  {({ items }) => (
                    <ClassResults
                      // What was ticked or begun in one class and term never carries over to another.
                      key={`${section.id} ${term.id}`}
                      title={`${section.name} · ${term.name}`}
                      sectionId={section.id}
                      termId={term.id}
                      cards={items}
                      lacking={
                        readiness.data ? lackingResults(readiness.data) : readiness.isFetched ? '' : undefined
                      }
                    />
                  )}
                </Reading>
              ) : (
                <StateView
                  icon="calendar"
                  title={section ? 'This year has no terms yet.' : 'There are no classes yet.'}
                />
              )}
            </>
          )}
        </Reading>
      )}
    </Screen>
  );
}
