/*
 * Lists the children who ride one route and lets a user with the full update right take them off
 * or add more. A single riders query feeds both the list and the button for adding, but the button
 * waits for a settled answer while the list has its own states in Reading. A removal names the
 * TRANSPORT key as touched, with which the keys of the route, vehicle and rider queries all begin.
 */
import { useQuery } from '@tanstack/react-query';
import { transport } from '@/client/endpoints/transport';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { formatClock } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { plural } from '@/ui/numbers';
import { PersonRow } from '@/ui/PersonRow';
import { Reading } from '@/ui/Reading';
import { goneFrom } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted, humanise } from '@/ui/words';
import { AddRidersSheet } from './AddRidersSheet';
import { ridersQuery, TRANSPORT, type BusRoute, type Rider } from './route';

/** Who rides a route. */
export function RidersSheet({ route, onClose }: { route: BusRoute; onClose: () => void }) {
  // The count comes with the route and not from the riders query, so the subtitle has a number
  // before the list has been read.
  const { id, name, code, vehicle, riders: count } = route;
  const mayChange = useCan()('transport:update', 'FULL');
  const riders = useQuery(ridersQuery(id));
  // A refetch in the background also counts as not known, and so does a failed one, although the
  // query still holds the older items then. Adding from such a list could offer a child who
  // already rides.
  const known = riders.isFetching || riders.isError ? undefined : riders.data?.items;
  const adding = useSheet<readonly Rider[]>();
  // It takes the id of the ride, which is rider.id, and not that of the student.
  const takeOff = useChange((rideId: string) => transport.endAssignment(rideId), {
    touches: [TRANSPORT],
    lookUp: goneFrom(ridersQuery(id)),
    done: 'Taken off the route',
    failed: 'Still on the route',
    waits: true,
  });

  return (
    <Sheet
      onClose={onClose}
      title={`${name} · ${code}`}
      subtitle={dotted(plural(count, 'rider'), vehicle?.registration)}
    >
      {mayChange && <AddRiders route={route} riders={known} onAdd={adding.open} />}
      <Reading of={riders} strict empty={{ icon: 'students', title: 'Nobody rides this route yet' }}>
        {({ items }) => (
          <Section>
            <LongList items={items}>
              {rider => (
                <PersonRow
                  name={rider.student.fullName}
                  detail={describe(rider)}
                  action={
                    mayChange && (
                      <Button
                        compact
                        variant="plain"
                        label="Take off"
                        busy={takeOff.isBusyWith(rider.id)}
                        disabled={takeOff.busy && !takeOff.isBusyWith(rider.id)}
                        onPress={() => takeOff.run(rider.id)}
                      />
                    )
                  }
                />
              )}
            </LongList>
          </Section>
        )}
      </Reading>
      {adding.show((already, close) => (
        <AddRidersSheet route={route} already={already} onClose={close} />
      ))}
    </Sheet>
  );
}

const describe = ({ student, stop, direction }: Rider) =>
  `${student.studentNumber} · ${humanise(direction).toLowerCase()}\n${stop.name}, ${formatClock(stop.pickupTime)}`;

type AddRidersProps = {
  route: BusRoute;
  /** Once they have been read, also after a change: until then nobody knows who must not be added again. */
  riders?: readonly Rider[];
  onAdd: (already: readonly Rider[]) => void;
};

function AddRiders({ route: { stops, seatsLeft }, riders, onAdd }: AddRidersProps) {
  // Missing stops are named before missing seats. The comparison with 0 is strict because
  // seatsLeft is null where no vehicle gives a number, and that must not block adding: null gives
  // the button, 0 gives the banner.
  const obstacle = !stops.length
    ? 'Add stops to this route first.'
    : seatsLeft === 0
      ? 'Every seat is taken.'
      : undefined;
  if (obstacle) return <Banner tone="caution" title="Nobody more can be added" detail={obstacle} />;
  return (
    <Button
      variant="tinted"
      icon="plus"
      label="Add children"
      disabled={!riders}
      onPress={() => riders && onAdd(riders)}
    />
  );
}
