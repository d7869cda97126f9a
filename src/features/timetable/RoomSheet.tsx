/*
 * Adds a room to a campus or changes one, and holds the room type, query and names of kinds that
 * other timetable screens share. The fields start from the room being edited, or from defaults,
 * and live as local state until saving. `body` turns them into the request, `useSave` sends it as
 * an addition or an update depending on `id`, and a refusal comes back as problems beside the
 * fields.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { Form } from '@/client/adapter';
import { timetable } from '@/client/endpoints/timetable';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { readCount } from '@/ui/figure';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useSave } from '@/ui/useSave';
import { humanise } from '@/ui/words';
import { DayChips } from './DayChips';
import { WEEKDAYS } from './week';

type RoomKind = NonNullable<Form<'createRoom'>['kind']>;

export interface TimetableRoom {
  id: string;
  code: string;
  name: string;
  kind: RoomKind;
  capacity: number;
  /** The days on which it takes lessons; none for every day. */
  availableDays: number[];
}

/**
 * The key begins with the two parts that a save names in `touches`, so one prefix covers the rooms
 * of each campus. The campus id comes last to keep their lists apart.
 */
export const roomsQuery = (branchId: string) => ({
  queryKey: ['timetable', 'rooms', branchId],
  queryFn: () => timetable.rooms<{ items: TimetableRoom[] }>(branchId),
});

/**
 * ICT_LAB is written out to keep its capitals; other kinds go through `humanise`.
 */
export const kindName = (kind: string) => (kind === 'ICT_LAB' ? 'ICT lab' : humanise(kind));

/**
 * `satisfies` checks each entry against the form's kinds. It does not demand that the list is
 * complete, so a kind added to the form has to be added here by hand.
 */
const ROOM_KINDS = (
  ['CLASSROOM', 'SCIENCE_LAB', 'ICT_LAB', 'LIBRARY', 'GYM', 'HALL', 'WORKSHOP'] satisfies RoomKind[]
).map(value => ({ value, label: kindName(value) }));

type RoomSheetProps = {
  branchId: string;
  /** The room to change; without one a new one is added. */
  editing?: TimetableRoom;
  onClose: () => void;
};

export function RoomSheet({ branchId, editing, onClose }: RoomSheetProps) {
  // Initial values count only when the sheet is mounted. A room that is read again while the sheet
  // is open does not overwrite what has been typed.
  const [name, setName] = useState(editing?.name ?? '');
  const [code, setCode] = useState(editing?.code ?? '');
  const [kind, setKind] = useState<RoomKind>(editing?.kind ?? 'CLASSROOM');
  // Kept as text, as typed, and turned into a number by `readCount`. The save button tests `!(… >
  // 0)` rather than `<= 0`, so that NaN, which fails each comparison, disables it too.
  const [seats, setSeats] = useState(String(editing?.capacity ?? 40));
  const [availableDays, setAvailableDays] = useState(editing?.availableDays ?? []);

  const save = useSave({
    list: roomsQuery(branchId),
    id: editing?.id,
    // Read when saving, not before. A code typed as " lab-2 " is sent as "LAB-2", and this cleaned
    // form is also what `isIt` compares.
    body: () => ({
      code: code.trim().toUpperCase(),
      name: name.trim(),
      kind,
      capacity: readCount(seats),
      availableDays,
    }),
    // The campus goes along only for a new room; an update sends the fields alone.
    add: room => timetable.createRoom({ branchId, ...room }),
    update: timetable.updateRoom,
    // A new room has no id yet on this side, so it is recognised in the list by its code.
    isIt: (added, sent) => added.code === sent.code,
    touches: [['timetable', 'rooms']],
    done: 'Room saved',
    failed: 'Not saved',
    onDone: onClose,
  });

  // Refusals for `code` and `capacity` are shown at their fields.
  const problems = fieldProblems(save.failure);
  return (
    <Sheet
      onClose={onClose}
      title={editing ? `Change ${editing.name}` : 'Add a room'}
      footer={
        <Button
          label="Save"
          disabled={!code.trim() || !name.trim() || !(readCount(seats) > 0)}
          busy={save.busy}
          onPress={save.run}
        />
      }
    >
      <Field
        label="Name"
        required
        maxLength={80}
        placeholder="Chemistry lab"
        value={name}
        onChangeText={setName}
      />
      <Field
        label="Code"
        required
        maxLength={20}
        problem={problems.code}
        letters="capital"
        value={code}
        onChangeText={setCode}
      />
      <SelectField label="Kind" options={ROOM_KINDS} value={kind} onChange={setKind} />
      <Field
        label="Seats"
        required
        problem={problems.capacity}
        figure="count"
        value={seats}
        onChangeText={setSeats}
      />
      <View style={{ gap: space.sm }}>
        <Text variant="footnote" tone="secondary">
          Open on — none ticked means every day. The timetable puts no lesson here on other days.
        </Text>
        <DayChips days={WEEKDAYS.slice(0, 6)} value={availableDays} onChange={setAvailableDays} />
      </View>
    </Sheet>
  );
}
