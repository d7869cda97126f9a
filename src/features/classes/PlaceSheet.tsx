/*
 * Lets staff pick children of a class's year group and place them in that class, within the places
 * left. The placeable query supplies the candidates and the number of places, and the roster query
 * tells who is in the class already. Picks are kept by enrolment id, apart from the search
 * results, so a child chosen under one search stays chosen under the next. `chosen` is the picks
 * less those on the roster, and the count, the warnings and the button all work from it. A
 * placement that succeeds closes the sheet.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { academic } from '@/client/endpoints/academic';
import { students } from '@/client/endpoints/students';
import { ROLL } from '@/features/years/roll';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { toggled } from '@/ui/lists';
import { LongList } from '@/ui/LongList';
import { fullName } from '@/ui/names';
import { plural } from '@/ui/numbers';
import { PersonRow } from '@/ui/PersonRow';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useDebounced } from '@/ui/useDebounced';
import { placesLeft, type ClassDetail } from './classDetail';

/** A child of the year group who can be placed in the class. */
interface Candidate {
  /**
   * The key for everything here: picks, roster and placement all use it. `studentNumber` is only
   * shown.
   */
  enrollmentId: string;
  firstName: string;
  middleName?: string | null;
  lastName: string;
  studentNumber: string;
  /** The class the child is in now. */
  currentSection: { name: string } | null;
}

interface Placeable {
  section: { placesLeft: number };
  candidates: Candidate[];
}

/** Puts children into a class. */
export function PlaceSheet({ klass, onClose }: { klass: ClassDetail; onClose: () => void }) {
  const { id, name, gradeLevel, academicYear } = klass;
  // What stands in the search bar at once; the query waits for the debounced `search` below.
  const [typed, setTyped] = useState('');
  const [includePlaced, setIncludePlaced] = useState(false);
  // May still hold children who have since been placed. Use `chosen` for counting and sending.
  const [picked, setPicked] = useState<readonly string[]>([]);
  // Who is in the class by now, as after a placement that nobody could look up, takes no further place.
  const roster = useQuery({
    queryKey: ['academic', 'class', id, 'roster'],
    queryFn: () => academic.roster(id),
  });
  // Until the roster has loaded this is an empty set, so no pick is dropped.
  const placed = new Set(roster.data?.students.map(({ enrollmentId }) => enrollmentId));
  // Derived on each render rather than removed from `picked`, so a refreshed roster takes effect
  // without another state update.
  const chosen = picked.filter(enrollmentId => !placed.has(enrollmentId));
  // The query key holds this value and not `typed`, so a request follows a pause of 250 ms and not
  // each keystroke.
  const search = useDebounced(typed, 250);
  const placeable = useQuery({
    queryKey: ['students', 'placeable', id, search, includePlaced],
    // An empty search and a switch that is off are both passed as `undefined`, not as an empty
    // string or `false`.
    queryFn: () =>
      students.placeable<Placeable>(id, {
        search: search || undefined,
        includePlaced: includePlaced || undefined,
      }),
  });
  // The number of places is the same whatever is searched for.
  const [counted, setCounted] = useState<number>();
  // Undefined while a new search has no answer yet. `counted` keeps the last known number over
  // that gap, so the subtitle and the limit do not jump back to the figure in `klass`.
  const latest = placeable.data?.section.placesLeft;
  // Sets state during rendering, which React allows for a component's own state. The comparison is
  // what ends it: without it each render would ask for another.
  if (latest !== undefined && latest !== counted) setCounted(latest);
  // Before the first answer the figure comes from the class as it was handed in. A count below
  // zero becomes 0, so an overfull class has no places rather than minus two.
  const left = Math.max(0, counted ?? placesLeft(klass));
  // With 3 places and 5 chosen this is true: the footer says "2 places too few" and the button is
  // disabled. Exactly 3 chosen is still allowed.
  const isOver = chosen.length > left;

  // `place.run(chosen)` hands the enrolment ids to the request, and `lookUp` takes the same ids to
  // find out from the roster whether they arrived.
  const place = useChange(
    (enrollmentIds: string[]) => students.placeInClass<{ moved: number }>(id, enrollmentIds),
    {
      touches: ROLL,
      about: () => id,
      lookUp: async enrollmentIds => {
        const roll = (await academic.roster(id)).students.map(({ enrollmentId }) => enrollmentId);
        // One child missing from the roll makes this `false`. Otherwise it has the shape of the
        // request's own answer, so `done` can word both alike; `moved` is then the number of
        // children sent.
        return enrollmentIds.every(child => roll.includes(child)) && { moved: enrollmentIds.length };
      },
      done: ({ moved }) =>
        moved === 0
          ? ['Nothing to do', 'They were already in this class.']
          : [`${plural(moved, 'student')} placed`, `${name} is up to date.`],
      failed: 'Nobody was placed',
      onDone: onClose,
    },
  );
  // The updater form starts from the latest picks, so two quick taps do not overwrite each other.
  const toggle = (enrollmentId: string) => setPicked(now => toggled(now, enrollmentId));

  return (
    <Sheet
      onClose={onClose}
      title={`Add students to ${name}`}
      subtitle={
        // The year may end in a full stop of its own: "2019 E.C."
        `Children enrolled in ${gradeLevel.name} for ${academicYear.label.replace(/\.$/, '')}. ${plural(left, 'place')} left.`
      }
      footer={
        <View style={{ gap: space.sm }}>
          {chosen.length > 0 && (
            <Text
              variant="subhead"
              tone={isOver ? 'critical' : 'secondary'}
              style={{ textAlign: 'center' }}
              aria-live="polite"
            >
              {isOver
                ? `${plural(chosen.length - left, 'place')} too few`
                : `${plural(left - chosen.length, 'place')} left after this`}
            </Text>
          )}
          <Button
            label={chosen.length ? `Place ${chosen.length}` : 'Choose students'}
            disabled={!chosen.length || isOver}
            busy={place.busy}
            onPress={() => place.run(chosen)}
          />
        </View>
      }
    >
      <SearchBar value={typed} onChangeText={setTyped} placeholder="A name, or a student number" />
      <SwitchField
        title="Include children already in another class"
        detail="Moving a child from 5A to 5B."
        value={includePlaced}
        onChange={setIncludePlaced}
      />
      <Reading of={placeable} loading={3}>
        {({ candidates }) => (
          <>
            {left > 0 && candidates.length > left && (
              <Banner
                title={`${candidates.length} children and ${plural(left, 'place')}`}
                detail="To split them across every class at once, use class placement."
                action={{
                  label: 'Placement',
                  onPress: () => {
                    // The sheet closes before the route changes, so it is not left open behind the
                    // placement screen. The picks made here are not carried over.
                    onClose();
                    router.push('/students/placement');
                  },
                }}
              />
            )}
            {isOver && (
              <Banner
                tone="critical"
                title={`${name} has ${plural(left, 'place')} and ${chosen.length} are chosen.`}
                detail="Raise the capacity or choose fewer."
              />
            )}
            {candidates.length > 0 ? (
              <>
                <QuickChoice candidates={candidates} left={left} chosen={chosen} onChange={setPicked} />
                <Section>
                  <LongList items={candidates} keyOf={({ enrollmentId }) => enrollmentId}>
                    {candidate => (
                      <PersonRow
                        name={fullName(candidate)}
                        detail={candidate.studentNumber}
                        pill={
                          candidate.currentSection && (
                            <Pill label={`in ${candidate.currentSection.name}`} tone="caution" />
                          )
                        }
                        selected={chosen.includes(candidate.enrollmentId)}
                        onPress={() => toggle(candidate.enrollmentId)}
                      />
                    )}
                  </LongList>
                </Section>
              </>
            ) : (
              <Text variant="callout" tone="secondary">
                {includePlaced
                  ? `Nobody else is enrolled in ${gradeLevel.name} this year.`
                  : `Every child in ${gradeLevel.name} already has a class. Turn on the switch to move one here.`}
              </Text>
            )}
          </>
        )}
      </Reading>
    </Sheet>
  );
}

type QuickChoiceProps = {
  candidates: readonly Candidate[];
  /**
   * Already held at 0 or more by `PlaceSheet`, which `slice` relies on: a negative end would count
   * from the back of the list.
   */
  left: number;
  chosen: readonly string[];
  onChange: (chosen: readonly string[]) => void;
};

/**
 * Both buttons replace the whole choice, including picks made under another search. With 10
 * candidates and 3 places the first reads "First 3" and takes the top three in the order shown;
 * with 2 candidates it reads "All" and takes both. With no places it is disabled, while "None"
 * still works.
 */
const QuickChoice = ({ candidates, left, chosen, onChange }: QuickChoiceProps) => (
  <View style={{ flexDirection: 'row', alignItems: 'center' }}>
    <Text variant="subhead" tone="secondary" style={{ flex: 1 }}>
      {`${chosen.length} of ${candidates.length} chosen`}
    </Text>
    <Button
      variant="plain"
      label={candidates.length > left ? `First ${left}` : 'All'}
      disabled={!left}
      onPress={() => onChange(candidates.slice(0, left).map(({ enrollmentId }) => enrollmentId))}
    />
    <Button variant="plain" label="None" onPress={() => onChange([])} />
  </View>
);
