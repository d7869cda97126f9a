/*
 * Picks children from the roster and assigns them together to one stop of a route, in both
 * directions and from today. Children already riding are marked unavailable in the roster. The
 * chosen ids and the stop live here as state and go out in a single request, whose outcome may
 * hold both successes and refusals.
 */
import { useState } from 'react';
import { transport } from '@/client/endpoints/transport';
import { utcDate } from '@/device/clock';
import { Banner } from '@/ui/Banner';
import { forMany, outcomeIn, refusals, type BatchOutcome } from '@/ui/batch';
import { Button } from '@/ui/Button';
import { formatClock } from '@/ui/dates';
import { plural } from '@/ui/numbers';
import { RosterPick } from '@/ui/RosterPick';
import { usePresentYear } from '@/ui/schoolYear';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { ridersQuery, TRANSPORT, type BusRoute, type Rider } from './route';

type AddRidersSheetProps = { route: BusRoute; already: readonly Rider[]; onClose: () => void };

/** Puts children of a class on a route, all at one stop. */
export function AddRidersSheet({ route, already, onClose }: AddRidersSheetProps) {
  // seatsLeft can be null, and then no warning is shown. With 3 seats left and 5 children chosen
  // the banner appears, but the button stays enabled and the request decides who fits.
  const { id: routeId, code, stops, seatsLeft } = route;
  // Built once when the sheet mounts, so a later change of the already list does not alter who can
  // be picked while it is open.
  const [riding] = useState(() => new Set(already.map(({ student }) => student.id)));
  const [studentIds, setStudentIds] = useState<string[]>([]);
  // Starts on the first stop. A route without stops leaves this empty, which keeps the button
  // disabled.
  const [stopId, setStopId] = useState(stops[0]?.id ?? '');
  const { data: year } = usePresentYear();
  const add = useChange(forMany(transport.assignMany<BatchOutcome>), {
    touches: [TRANSPORT],
    // Calls queryFn directly, so the riders are fetched anew rather than taken from the query
    // cache, and the outcome is worked out for the chosen children.
    lookUp: async () => outcomeIn((await ridersQuery(routeId).queryFn()).items, studentIds),
    done: outcome => [`${outcome.succeeded} on the bus`, refusals(outcome)],
    failed: 'Nobody was added',
    onDone: onClose,
  });
  return (
    <Sheet
      onClose={onClose}
      title={`Add children to ${code}`}
      subtitle="They ride both ways from today, picked up and dropped at the stop you choose."
      footer={
        <Button
          label={`Put ${plural(studentIds.length, 'child', 'children')} on`}
          disabled={!stopId || !year || !studentIds.length}
          busy={add.busy}
          onPress={() =>
            year &&
            add.run({
              studentIds,
              routeId,
              stopId,
              academicYearId: year.id,
              direction: 'BOTH',
              startsOn: utcDate(),
            })
          }
        />
      }
    >
      <SelectField
        label="Their stop"
        options={stops.map(({ id, name, pickupTime }) => ({
          value: id,
          label: name,
          detail: formatClock(pickupTime),
        }))}
        value={stopId}
        onChange={setStopId}
      />
      {seatsLeft !== null && studentIds.length > seatsLeft && (
        <Banner
          tone="caution"
          title={`Only ${plural(seatsLeft, 'seat')} left`}
          detail="The ones that do not fit will be refused."
        />
      )}
      <RosterPick value={studentIds} onChange={setStudentIds} unavailable={riding} />
    </Sheet>
  );
}
