/*
 * Adds a room to the given house. The form holds everything as text or a chosen kind, and
 * `useSave` shapes it into a room when the button is pressed. The house supplies both the list
 * that is searched for the new room and the id it is added under.
 */
import { fieldProblems } from '@/client/fieldProblems';
import { useState } from 'react';
import { wellbeing, type Hostel } from '@/client/endpoints/wellbeing';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { readCount } from '@/ui/figure';
import { choicesOf } from '@/ui/lists';
import { Segmented } from '@/ui/Segmented';
import { Sheet } from '@/ui/Sheet';
import { useSave } from '@/ui/useSave';
import { roomsQuery } from './boarding';

const KINDS = choicesOf(['DORMITORY', 'SHARED', 'SINGLE']);

export function AddRoomSheet({ house, onClose }: { house: Hostel; onClose: () => void }) {
  const [number, setNumber] = useState('');
  const [floor, setFloor] = useState('');
  const [kind, setKind] = useState<(typeof KINDS)[number]['value']>('SHARED');
  const [beds, setBeds] = useState('4');
  const add = useSave({
    list: roomsQuery(house),
    // A bed count that reads as 0 is sent as 1, so clearing the figure to "0" still asks for a
    // room with one bed. An empty floor is left undefined.
    body: () => ({ number: number.trim(), floor: floor || undefined, kind, beds: readCount(beds) || 1 }),
    add: room => wellbeing.addRoom(house.id, room),
    // Comparing the number alone is enough to tell rooms apart only because the list belongs to
    // this one house.
    isIt: (room, sent) => room.number === sent.number,
    touches: [['wellbeing']],
    done: 'Room added.',
    failed: 'Not added',
    onDone: onClose,
  });
  const problems = fieldProblems(add.failure);
  return (
    <Sheet
      onClose={onClose}
      title={`Add a room to ${house.name}`}
      footer={<Button label="Add it" disabled={!number.trim()} busy={add.busy} onPress={add.run} />}
    >
      <Field
        label="Room number"
        required
        placeholder="12"
        maxLength={20}
        value={number}
        onChangeText={setNumber}
      />
      <Field label="Floor" hint="Optional." maxLength={20} value={floor} onChangeText={setFloor} />
      <Segmented options={KINDS} value={kind} onChange={setKind} />
      <Field label="Beds" problem={problems.beds} figure="count" value={beds} onChangeText={setBeds} />
    </Sheet>
  );
}
