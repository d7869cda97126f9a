/*
 * Lets the user place a year group's waiting children into its classes and previews the outcome
 * before anything is sent. The children come from a searchable query; those going are the ones
 * listed now minus the ones unticked. They and the ticked classes feed planPlacement, whose result
 * gives the number beside each class, and the same selection and settings are what the button
 * sends. The button stays locked while nobody or no class is chosen, the places do not suffice, or
 * the list lags behind the typed search.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { students } from '@/client/endpoints/students';
import { planPlacement } from '@/domain/sectionPlacement';
import { ROLL } from '@/features/years/roll';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { toggled } from '@/ui/lists';
import { LongList } from '@/ui/LongList';
import { fullName } from '@/ui/names';
import { plural } from '@/ui/numbers';
import { PersonRow } from '@/ui/PersonRow';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useDebounced } from '@/ui/useDebounced';
import { humanise } from '@/ui/words';
import type { UnplacedGroup } from './unplaced';

/** A child who waits for a class. */
interface Candidate {
  /**
   * The enrolment's id is what gets ticked, planned and sent here, not an id of the pupil.
   */
  enrollmentId: string;
  firstName: string;
  middleName?: string | null;
  lastName: string;
  studentNumber: string;
  gender: string;
}

interface Placed {
  /**
   * The total over all classes; the field of the same name inside sections counts one class.
   */
  placed: number;
  sections: { name: string; placed: number }[];
}

const STRATEGIES = [
  { value: 'SPREAD', label: 'Spread evenly' },
  { value: 'FILL', label: 'Fill one at a time' },
] as const;

type DistributeSheetProps = { group: UnplacedGroup; year: string; onClose: () => void };

/** Puts the waiting children of a year group into its classes, and shows beforehand how many each class gets. */
export function DistributeSheet({ group, year, onClose }: DistributeSheetProps) {
  const { gradeLevelId, gradeLevelName, unplaced, sections } = group;
  // Starts with the classes that have room. This runs on the first render alone, so a later change
  // in the group does not undo what the user has ticked.
  const [classIds, setClassIds] = useState<readonly string[]>(() =>
    sections.filter(({ placesLeft }) => placesLeft > 0).map(({ id }) => id),
  );
  const [strategy, setStrategy] = useState<(typeof STRATEGIES)[number]['value']>('SPREAD');
  // Its switch is hidden under FILL, but the value is kept and still passed on with that strategy.
  const [balanceGender, setBalanceGender] = useState(true);
  // Keeps who was unticked, not who was ticked. Children who appear in a later reply are therefore
  // going by default, and an unticked child stays so while the search changes.
  const [leftOut, setLeftOut] = useState<readonly string[]>([]);
  const [typed, setTyped] = useState('');
  const search = useDebounced(typed, 250);
  const waitingQuery = {
    queryKey: ['academic', 'unplaced', gradeLevelId, search],
    // An empty search is sent as undefined, which asks for everybody who waits. The query is kept
    // as an object so that lookUp can call this function directly, past the cache.
    queryFn: () =>
      students.unplacedInGrade<{ candidates: Candidate[] }>(gradeLevelId, { search: search || undefined }),
  };
  const waiting = useQuery(waitingQuery);

  // Empty until the reply for the current search is in, so nobody counts as going meanwhile.
  const listed = waiting.data?.candidates ?? [];
  const out = new Set(leftOut);
  // A search narrows who is placed, not just who is shown. With 30 waiting, a search that finds 4
  // and one of those unticked, 3 are going.
  const going = listed.filter(({ enrollmentId }) => !out.has(enrollmentId));
  const chosen = sections.filter(({ id }) => classIds.includes(id));
  // Classes with 3 and 5 places left give room for 8, so 9 children going sets isOver, which locks
  // the button and shows the critical banner.
  const room = chosen.reduce((sum, { placesLeft }) => sum + placesLeft, 0);
  const isOver = going.length > room;
  // Worked out again on each render, so the numbers follow every tick and setting. It is a
  // preview: the request carries the ids and settings, not this plan.
  const plan = planPlacement(
    going.map(({ enrollmentId, gender }) => ({ id: enrollmentId, student: { gender } })),
    chosen,
    { strategy, balanceGender },
  );

  const distribute = useChange(students.distribute<Placed>, {
    touches: ROLL,
    // Classes that got nobody are left out: counts of 3, 0 and 2 for A, B and C read "A +3 · C
    // +2". If the reply names classes but none gained a child, the text says they were already
    // there. An empty list of classes, as lookUp returns, gives no second line.
    done: ({ placed, sections: filled }) => [
      `${plural(placed, 'student')} placed`,
      filled
        .filter(section => section.placed > 0)
        .map(section => `${section.name} +${section.placed}`)
        .join(' · ') || (filled.length ? 'They were already in these classes.' : undefined),
    ],
    failed: 'Nobody was placed',
    // Finds out whether the placement took effect by asking afresh who still waits, under the same
    // search that the sent ids were listed with.
    lookUp: async ({ enrollmentIds }) => {
      const { candidates } = await waitingQuery.queryFn();
      // One sent child who still waits is enough for a no, so a placement that was done in part
      // does not pass as finished.
      const isWaiting = candidates.some(({ enrollmentId }) => enrollmentIds.includes(enrollmentId));
      // The waiting list does not tell which class a child went to, so the count is taken from the
      // request and the classes stay empty.
      return !isWaiting && { placed: enrollmentIds.length, sections: [] };
    },
    onDone: onClose,
  });

  // Comparing search with typed keeps the button locked until the debounce catches up; otherwise a
  // press could place children listed for the earlier text. None adds the listed children to those
  // already left out, with the Set removing duplicates, so earlier choices outside this search
  // hold. All clears the whole list, including children whom the search does not show.
  return (
    <Sheet
      onClose={onClose}
      title={`Place ${gradeLevelName}`}
      subtitle={`${unplaced} children enrolled for ${year} with no class yet.`}
      footer={
        <Button
          label={going.length ? `Place ${plural(going.length, 'student')}` : 'Nobody chosen'}
          disabled={!going.length || !classIds.length || isOver || search !== typed}
          busy={distribute.busy}
          onPress={() =>
            distribute.run({
              enrollmentIds: going.map(({ enrollmentId }) => enrollmentId),
              sectionIds: [...classIds],
              strategy,
              balanceGender,
            })
          }
        />
      }
    >
      <Section title="Which classes">
        {sections.map(({ id, name, enrolledCount, capacity, placesLeft }) => {
          // A full class cannot be ticked, but one that is already ticked stays pressable so that
          // it can be taken out again. A ticked class that the plan gives nobody shows +0.
          const isChosen = classIds.includes(id);
          return (
            <Row
              key={id}
              title={name}
              detail={`${enrolledCount}/${capacity}${placesLeft === 0 ? ' · full' : ''}`}
              value={isChosen ? `+${plan.get(id)?.length ?? 0}` : undefined}
              selected={isChosen}
              onPress={placesLeft > 0 || isChosen ? () => setClassIds(toggled(classIds, id)) : undefined}
            />
          );
        })}
      </Section>
      {!classIds.length ? (
        <Banner tone="caution" title="Choose at least one class." />
      ) : (
        isOver && (
          <Banner
            tone="critical"
            title={`${going.length} children and ${plural(room, 'place')}`}
            detail="Untick some children, add a class, or raise a capacity."
          />
        )
      )}
      <View style={styles.choice}>
        <Segmented options={STRATEGIES} value={strategy} onChange={setStrategy} />
        <Text variant="footnote" tone="secondary">
          {strategy === 'SPREAD'
            ? 'The classes come out the same size, counting the children already in them.'
            : 'Each class is filled to capacity before the next. For a school that streams.'}
        </Text>
      </View>
      {strategy === 'SPREAD' && (
        <SwitchField
          title="Keep the mix of boys and girls even"
          detail="An alphabetical list can otherwise cluster by sex."
          value={balanceGender}
          onChange={setBalanceGender}
        />
      )}
      <SearchBar value={typed} onChangeText={setTyped} placeholder="A name, or a student number" />
      <Reading of={waiting} loading={3}>
        {({ candidates }) =>
          candidates.length ? (
            <View style={styles.list}>
              <View style={styles.quick}>
                <Text variant="subhead" tone="secondary" style={{ flex: 1 }} aria-live="polite">
                  {`${going.length} of ${candidates.length} going`}
                </Text>
                <Button compact variant="plain" label="All" onPress={() => setLeftOut([])} />
                <Button
                  compact
                  variant="plain"
                  label="None"
                  onPress={() =>
                    setLeftOut([...new Set([...leftOut, ...candidates.map(child => child.enrollmentId)])])
                  }
                />
              </View>
              <Section>
                <LongList items={candidates} keyOf={({ enrollmentId }) => enrollmentId}>
                  {child => (
                    <PersonRow
                      name={fullName(child)}
                      detail={`${child.studentNumber} · ${humanise(child.gender)}`}
                      selected={!out.has(child.enrollmentId)}
                      onPress={() => setLeftOut(toggled(leftOut, child.enrollmentId))}
                    />
                  )}
                </LongList>
              </Section>
            </View>
          ) : (
            <Text variant="callout" tone="secondary">
              {search ? 'Nobody matches that search.' : 'Everybody in this year group has a class.'}
            </Text>
          )
        }
      </Reading>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  choice: { gap: space.sm },
  list: { gap: space.sm },
  quick: { flexDirection: 'row', alignItems: 'center' },
});
