/*
 * Lists everyone who sleeps in one house and, where allowed, moves a child out on a long press.
 * Rooms are read with their residents nested inside and flattened into one list for display.
 * Moving out releases the bed allocation, so the allocation's id, not the student's, identifies a
 * row, its spinner and the request. One change serves all the rows.
 */
import { useQuery } from '@tanstack/react-query';
import { wellbeing, type Hostel } from '@/client/endpoints/wellbeing';
import { formatDate } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { nameOf } from '@/ui/names';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Spinner } from '@/ui/Spinner';
import { StateView } from '@/ui/StateView';
import { useChange } from '@/ui/useChange';
import { roomsQuery } from './boarding';

type ResidentsSheetProps = { house: Hostel; mayMoveOut: boolean; onClose: () => void };

export function ResidentsSheet({ house, mayMoveOut, onClose }: ResidentsSheetProps) {
  const reading = useQuery({
    ...roomsQuery(house),
    // The cache keeps the rooms as fetched; only this view of them is flat. Room 12 with two
    // residents gives two entries, each carrying room 12, and a room with nobody in it gives none.
    select: rooms =>
      rooms.flatMap(({ number, residents }) => residents.map(resident => ({ ...resident, room: number }))),
  });
  const moveOut = useChange((allocationId: string) => wellbeing.release(allocationId), {
    touches: [['wellbeing']],
    // Calling queryFn directly reads the rooms afresh instead of from the cache. The move has
    // happened when no room holds the allocation any longer; a house with no residents at all
    // passes too, since every is true for an empty list.
    lookUp: async id => {
      const rooms = await roomsQuery(house).queryFn();
      return rooms.every(({ residents }) => residents.every(one => one.allocationId !== id));
    },
    done: ['Moved out', 'The bed is free.'],
    failed: 'Still in the bed',
    waits: true,
  });
  /** The next child may have moved up under the finger of whoever saw nothing happen. */
  const moveOutNext = (allocationId: string) => {
    // A press made while a release is running is dropped, not queued, whichever child it lands on.
    if (!moveOut.busy) moveOut.run(allocationId);
  };
  return (
    <Sheet onClose={onClose} title={`${house.name} — who sleeps here`}>
      <Reading
        of={reading}
        tellsFailure
        loading={<StateView loading />}
        empty={{ icon: 'bed', title: 'Every bed is empty' }}
      >
        {residents => (
          <Section footer={mayMoveOut ? 'Press and hold a child to move them out.' : undefined}>
            <LongList items={residents} keyOf={({ allocationId }) => allocationId}>
              {({ allocationId, student, room, bedNumber, startsOn }) => (
                <Row
                  sentences
                  icon="bed"
                  hue="violet"
                  title={nameOf(student)}
                  detail={`Room ${room}${bedNumber ? `, bed ${bedNumber}` : ''} · since ${formatDate(startsOn)}`}
                  accessory={moveOut.isBusyWith(allocationId) && <Spinner />}
                  onLongPress={mayMoveOut ? () => moveOutNext(allocationId) : undefined}
                />
              )}
            </LongList>
          </Section>
        )}
      </Reading>
    </Sheet>
  );
}
