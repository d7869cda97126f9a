/*
 * Edits the capacities of an existing intake, starting from those it already has. What is typed
 * stays text, and is read into numbers for the total, for the check against offers and for the
 * seats that are saved. Saving is barred while the total is zero or a year group falls below its
 * offers.
 */
import { useState } from 'react';
import { admissions } from '@/client/endpoints/admissions';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { placesIn, seatsOf, totalOf, type Intake, type TypedPlaces } from './intake';
import { PlaceFields } from './PlaceFields';

/** Changes how many places an intake has. */
export function PlacesSheet({ intake, onClose }: { intake: Intake; onClose: () => void }) {
  const { id, name, status, seats } = intake;
  const [places, setPlaces] = useState<TypedPlaces>(() =>
    Object.fromEntries(seats.map(({ gradeLevel, capacity }) => [gradeLevel.id, String(capacity)])),
  );
  const offered = Object.fromEntries(seats.map(seat => [seat.gradeLevel.id, seat.offered]));
  const total = totalOf(places);
  // With 12 offered and '10' typed, 10 < 12 bars the save; 12 itself is allowed.
  const isTooFew = Object.entries(offered).some(([gradeId, count]) => placesIn(places[gradeId]) < count);
  // A year group set to 0 is left out of the seats sent, provided nothing has been offered in it.
  const save = useChange(() => admissions.updateCycle(id, { seats: seatsOf(places, offered) }), {
    writes: (now: Intake) => now.seats.map(({ capacity }) => capacity),
    touches: [['admissions']],
    done: `Places for ${name} updated.`,
    failed: 'Not saved',
    onDone: onClose,
  });
  return (
    <Sheet
      onClose={onClose}
      title={`Places in ${name}`}
      subtitle={`${total} places in total.${status === 'OPEN' ? ' This intake is open, so families see the change at once.' : ''}`}
      footer={
        <Button label="Save places" disabled={!total || isTooFew} busy={save.busy} onPress={save.run} />
      }
    >
      {isTooFew && (
        <Banner
          tone="caution"
          title="A year group cannot have fewer places than have already been offered in it."
        />
      )}
      <PlaceFields places={places} onChange={setPlaces} offered={offered} />
    </Sheet>
  );
}
