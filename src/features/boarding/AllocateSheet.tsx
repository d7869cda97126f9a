/*
 * Gives beds in one room of a house to a child or a group. The ids come from `useOneOrGroup`, and
 * the rest of the form adds the room, school year, start date and, for one child, a bed number.
 * `give` sends either a batch or a single request and brings both to the same outcome shape, so
 * one `done` can word full, partial and single results.
 */
import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { wellbeing, type Hostel } from '@/client/endpoints/wellbeing';
import { utcDate } from '@/device/clock';
import { Banner } from '@/ui/Banner';
import { forMany, outcomeIn, refusals, type BatchOutcome } from '@/ui/batch';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { optionsOf } from '@/ui/lists';
import { plural } from '@/ui/numbers';
import { Reading } from '@/ui/Reading';
import { useChosenYear } from '@/ui/schoolYear';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { useOneOrGroup } from '@/ui/useOneOrGroup';
import { roomsQuery } from './boarding';

/** Gives one child, or a group, beds in a room. */
export function AllocateSheet({ house, onClose }: { house: Hostel; onClose: () => void }) {
  const { isGroup, studentIds, choice, roster } = useOneOrGroup();
  // Only rooms with a free bed are offered, and the first of them starts out chosen. In a full
  // house the list is empty and `roomId` starts as ''.
  const rooms = house.rooms.filter(({ bedsLeft }) => bedsLeft > 0);
  const [roomId, setRoomId] = useState(rooms[0]?.id ?? '');
  const [bedNumber, setBedNumber] = useState('');
  const { years, yearId, setYearId } = useChosenYear();
  const [startsOn, setStartsOn] = useState(() => utcDate());
  // Undefined when the chosen id is not among the rooms with space, as can happen if `house`
  // changes while the sheet is open. The button is disabled in that case.
  const room = rooms.find(({ id }) => id === roomId);
  const count = studentIds.length;

  // `bedNumber` is split off first because it names one bed and has no meaning for a group; the
  // batch call never receives it.
  const give = useChange(
    async ({ bedNumber: number, ...beds }: Form<'allocateBedMany'> & { bedNumber: string }) => {
      if (isGroup) return forMany(wellbeing.allocateMany<BatchOutcome>)(beds);
      // Turns the list into the one `studentId` the single call takes, leaving the room, year and
      // start date in `bed`.
      const {
        studentIds: [studentId = ''],
        ...bed
      } = beds;
      await wellbeing.allocate({ ...bed, studentId, bedNumber: number || undefined });
      return { succeeded: 1, failed: [] };
    },
    {
      touches: [['wellbeing']],
      // Reads the house's rooms again and judges the outcome by who now lives in the room that was
      // asked for. If that room is no longer listed the result is undefined, not an outcome with
      // nobody placed.
      lookUp: async sent => {
        const now = (await roomsQuery(house).queryFn()).find(({ id }) => id === sent.roomId);
        return now && outcomeIn(now.residents, sent.studentIds);
      },
      // The second entry names refusals only when fewer beds were given than asked for: 3 given
      // out of 5 chosen reads "3 beds given" and then the reasons for the other two.
      done: (outcome, sent) => [
        outcome.succeeded === 1 ? 'Bed given.' : `${outcome.succeeded} beds given`,
        outcome.succeeded < sent.studentIds.length ? refusals(outcome, '') : undefined,
      ],
      failed: 'No bed given',
      onDone: onClose,
    },
  );
  // Choosing more children than the room has beds warns but does not disable the button. Five
  // chosen for a room with three left can still be sent.
  return (
    <Sheet
      onClose={onClose}
      title={`A bed in ${house.name}`}
      footer={
        <Button
          label={count > 1 ? `Give ${count} beds` : 'Give the bed'}
          disabled={!count || !room || !yearId}
          busy={give.busy}
          onPress={() => give.run({ studentIds, roomId, academicYearId: yearId, startsOn, bedNumber })}
        />
      }
    >
      {choice}
      <SelectField
        label="Room"
        placeholder="Choose a room"
        options={rooms.map(({ id, number, bedsLeft }) => ({
          value: id,
          label: `Room ${number}`,
          detail: `${bedsLeft} free`,
        }))}
        value={roomId}
        onChange={setRoomId}
      />
      {room && count > room.bedsLeft && (
        <Banner
          tone="caution"
          title={`Room ${room.number} has ${plural(room.bedsLeft, 'bed')} left and ${count} are chosen`}
          detail="The ones that fit are given a bed and the rest are named — the room is never overfilled."
        />
      )}
      {!isGroup && (
        <Field
          label="Bed number"
          hint="Optional. Leave blank where beds are not numbered."
          maxLength={10}
          value={bedNumber}
          onChangeText={setBedNumber}
        />
      )}
      <Reading of={years} inForm loading={1}>
        {({ items }) => (
          <SelectField label="School year" options={optionsOf(items)} value={yearId} onChange={setYearId} />
        )}
      </Reading>
      <DateField label="From" value={startsOn} onChange={day => day && setStartsOn(day)} />
      {roster}
    </Sheet>
  );
}
