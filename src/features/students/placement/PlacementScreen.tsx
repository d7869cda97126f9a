/*
 * Shows the children who have no class yet, grouped by year group, to users who hold full rights
 * to update students. One query feeds the totals, the shortage banner and the groups. Pressing a
 * group's place button hands that group to the sheet opener, whose callback reads the list again
 * and picks the same year group out of the fresh answer for DistributeSheet. Where a year group
 * has no class, the button leads to the class list instead.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { path } from '@/client/adapter';
import { students } from '@/client/endpoints/students';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { plural } from '@/ui/numbers';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { useSheet } from '@/ui/useSheet';
import { DistributeSheet } from './DistributeSheet';
import type { Unplaced, UnplacedGroup } from './unplaced';

const toClasses = () => router.push('/academic/classes');

/** Children who are enrolled for the year and wait for a class. */
export function PlacementScreen() {
  // The right gates both the query and the view, so without it nothing is requested from here and
  // only the lock message appears.
  const mayPlace = useCan()('student:update', 'FULL');
  const unplaced = useQuery({
    // Read again when a class changes, too: it may have room now.
    queryKey: ['academic', 'unplaced'],
    queryFn: () => students.unplaced<Unplaced>(),
    enabled: mayPlace,
  });
  // Matches on gradeLevelId in the new answer, because the group that was pressed may carry old
  // counts. The result is undefined when that year group has dropped out of the list in the
  // meantime.
  const placing = useSheet<UnplacedGroup>(async ({ gradeLevelId }) => {
    // With throwOnError a failed read rejects here; without it, refetch would resolve and could
    // hand back the data of an earlier read.
    const { data } = await unplaced.refetch({ throwOnError: true });
    return data?.groups.find(group => group.gradeLevelId === gradeLevelId);
  });
  // This return has to stay below the hooks above, since React needs them to run in the same order
  // on each render.
  if (!mayPlace) {
    return (
      <Screen title="Class placement">
        <StateView icon="lock" title="Only the office can place children into classes." />
      </Screen>
    );
  }
  return (
    <>
      <Screen title="Class placement" shows={[unplaced]} gap="xl">
        <Text variant="callout" tone="secondary">
          Children enrolled for the year who have not been put in a class yet.
        </Text>
        <Reading of={unplaced}>
          {({ total, academicYear, groups }) => (
            <>
              <StatRow>
                <Stat icon="hourglass" label="Waiting" value={total} detail={academicYear.label} />
                <Stat
                  icon="grid"
                  label="Places free"
                  value={groups.reduce((sum, { placesLeft }) => sum + placesLeft, 0)}
                />
              </StatRow>
              <Shortage groups={groups} />
              {groups.map(group => (
                <Group key={group.gradeLevelId} group={group} onPlace={() => placing.open(group)} />
              ))}
              {!groups.length && (
                <StateView
                  icon="check"
                  title="Everybody has a class"
                  detail={`Every child enrolled for ${academicYear.label} has been placed.`}
                />
              )}
            </>
          )}
        </Reading>
      </Screen>
      {placing.show((group, close) => (
        <DistributeSheet
          group={group}
          year={unplaced.data?.academicYear.label ?? 'the year'}
          onClose={close}
        />
      ))}
    </>
  );
}

function Shortage({ groups }: { groups: readonly UnplacedGroup[] }) {
  // Equal numbers are enough: 8 waiting with 8 places is not short, 8 waiting with 5 places is.
  const short = groups.filter(({ placesLeft, unplaced }) => placesLeft < unplaced);
  // With no short group, first is undefined and the banner is left out. With exactly one, its name
  // and numbers make the title; with more, only their count does.
  const [first] = short;
  if (!first) return null;
  return (
    <Banner
      tone="caution"
      title={
        short.length === 1
          ? `${first.gradeLevelName} has ${first.unplaced} waiting and ${plural(first.placesLeft, 'place')}`
          : `${short.length} year groups have more children than places`
      }
      detail="Add a class or raise a capacity before placing them."
      action={{ label: 'Classes', onPress: toClasses }}
    />
  );
}

function Group({ group, onPlace }: { group: UnplacedGroup; onPlace: () => void }) {
  // The two placesLeft differ: this one is the year group's and goes into the footer, while each
  // section's own turns its row rose when it reaches 0. An empty sections list swaps the button
  // and adds a warning row.
  const { gradeLevelName, unplaced, placesLeft, sections } = group;
  return (
    <Section
      title={gradeLevelName}
      action={
        sections.length
          ? { label: `Place ${unplaced}`, onPress: onPlace }
          : { label: 'Create a class', onPress: toClasses }
      }
      footer={`${unplaced} waiting · ${plural(sections.length, 'class', 'classes')} · ${plural(placesLeft, 'place')} left`}
    >
      {sections.map(section => (
        <Row
          key={section.id}
          icon="students"
          hue={section.placesLeft === 0 ? 'rose' : 'indigo'}
          title={section.name}
          value={`${section.enrolledCount}/${section.capacity}`}
          onPress={() => router.push(path('/academic/classes', section.id))}
        />
      ))}
      {!sections.length && (
        <Row icon="warning" hue="amber" title={`No class for ${gradeLevelName} this year`} />
      )}
    </Section>
  );
}
