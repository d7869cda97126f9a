/*
 * One form for two tasks: opening a class in a given year, or changing the capacity, teacher and
 * room of an existing one. Whether a class was passed in decides which fields appear, which lists
 * are fetched, what has to be filled in and which request is sent. Typed text is kept as it was
 * typed and is trimmed or read as a number on each render, so the checks and the saved values come
 * from the same source. After a save the form closes itself through the callback.
 */
import { useQuery } from '@tanstack/react-query';
import { useState, type ReactNode } from 'react';
import type { Form } from '@/client/adapter';
import { academic, type ClassSection } from '@/client/endpoints/academic';
import { branches } from '@/client/endpoints/branches';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { readCount } from '@/ui/figure';
import { optionsOf } from '@/ui/lists';
import { classesQuery, curriculumQuery } from '@/ui/schoolYear';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { missingOf, StillMissing } from '@/ui/StillMissing';
import { useSave } from '@/ui/useSave';
import { useStaff } from '@/ui/useStaff';

/**
 * Adds a "No stream" choice to the values that the endpoint knows, because a select needs a value
 * for each option. It is turned into undefined before it is sent.
 */
type Stream = NonNullable<Form<'createClassSection'>['stream']> | '';
const STREAMS: { value: Stream; label: string }[] = [
  { value: '', label: 'No stream' },
  { value: 'NATURAL_SCIENCE', label: 'Natural science' },
  { value: 'SOCIAL_SCIENCE', label: 'Social science' },
  { value: 'GENERAL', label: 'General' },
];

type ClassSheetProps = {
  /** The year in which a new class is opened. */
  academicYearId: string;
  /** The class to change; without one a new one is opened. */
  editing?: ClassSection;
  /**
   * Also called after a successful save, not just when the user dismisses the form.
   */
  onClose: () => void;
  /** Stands at the end of the form. */
  extra?: ReactNode;
};

/** Opens a class, or changes what may change of one: its desks, its teacher and its room. */
export function ClassSheet({ academicYearId, editing, onClose, extra }: ClassSheetProps) {
  // These four belong to a new class only. While one is changed their fields are not shown, they
  // keep their initial values, and the update below doesn't send them.
  const [branchId, setBranchId] = useState('');
  const [gradeLevelId, setGradeLevelId] = useState('');
  const [typedSection, setSection] = useState('');
  const [stream, setStream] = useState<Stream>('');
  // Kept as text, so the field can be empty or half typed. A new class starts from 40 desks. The
  // class being changed is read only for the initial state: if it were replaced while the form is
  // mounted, the typed values would stay.
  const [typedCapacity, setCapacity] = useState(String(editing?.capacity ?? 40));
  const [classTeacherId, setClassTeacherId] = useState(editing?.classTeacherId ?? '');
  const [typedRoom, setRoom] = useState(editing?.roomName ?? '');

  // Campuses, like the year groups below, are offered only for a new class, so a change doesn't
  // fetch them. The staff are needed both ways.
  const campuses = useQuery({
    queryKey: ['branches'],
    queryFn: () => branches.list(),
    enabled: !editing,
  });
  const yearGroups = useQuery({
    ...curriculumQuery,
    // Copied before sorting, because sort works in place and the original array belongs to the
    // query cache.
    select: curriculum => [...(curriculum?.gradeLevels ?? [])].sort((a, b) => a.sequence - b.sequence),
    enabled: !editing,
  });
  const staff = useStaff();

  const section = typedSection.trim();
  const roomName = typedRoom.trim();
  const capacity = readCount(typedCapacity);
  // The integer check turns away NaN and fractions: 1 and 200 fit, while 0, 201 and 12.5 don't.
  // The footer lists capacity as missing only by its typed text, so 300 counts as filled in there
  // and is explained at the field instead.
  const fits = Number.isInteger(capacity) && capacity >= 1 && capacity <= 200;
  // A change needs nothing but a capacity that fits. A new class also needs a campus, a year group
  // and a section, and a section of blanks counts as none because it was trimmed.
  const isReady = fits && (editing || (branchId && gradeLevelId && section));

  const save = useSave({
    list: classesQuery(academicYearId),
    id: editing?.id,
    // Optional fields that were left blank become undefined here. The year comes from the parent,
    // not from a field.
    body: () => ({
      ...{ branchId, academicYearId, gradeLevelId, section, capacity },
      stream: stream || undefined,
      classTeacherId: classTeacherId || undefined,
      roomName: roomName || undefined,
    }),
    add: academic.createClass<ClassSection>,
    // Sends just the three things that may change. A teacher or room that was cleared goes as
    // null, since a key with undefined drops out of JSON and would not say that the old value has
    // to go.
    update: (id, sent) =>
      academic.updateClass<ClassSection>(id, {
        capacity: sent.capacity,
        classTeacherId: sent.classTeacherId ?? null,
        roomName: sent.roomName ?? null,
      }),
    // Recognises the new class among those of the year by what makes it that class: campus, year
    // group, section and stream. Capacity, teacher and room are left out, so a class that differs
    // only in these still counts as the same. A class without a stream has null where the form has
    // undefined, hence the conversion before the strict comparison.
    isIt: (klass, sent) =>
      klass.branchId === sent.branchId &&
      klass.gradeLevel.id === sent.gradeLevelId &&
      klass.section === sent.section &&
      klass.stream === (sent.stream ?? null),
    // The rest of a class stays as it is: what differs there is another class.
    about: sent => [sent.branchId, sent.gradeLevelId, sent.section, sent.stream].join(' '),
    touches: [['academic'], ['branches']],
    // Takes the name from the saved class, as the form has no field for it.
    done: ({ name }) => `${name} ${editing ? 'updated' : 'created'}`,
    failed: 'Not saved',
    onDone: onClose,
  });

  return (
    <Sheet
      onClose={onClose}
      title={editing ? `Change ${editing.name}` : 'Open a class'}
      subtitle={
        editing ? 'Campus, year group and section stay as they are.' : 'A year group, a section and a campus.'
      }
      footer={
        <>
          {!editing && (
            <StillMissing
              fields={missingOf({
                Campus: branchId,
                'Year group': gradeLevelId,
                Section: section,
                Capacity: typedCapacity,
              })}
            />
          )}
          <Button
            label={editing ? 'Save changes' : 'Open the class'}
            disabled={!isReady}
            busy={save.busy}
            onPress={save.run}
          />
        </>
      }
    >
      {!editing && (
        <>
          <SelectField
            required
            label="Campus"
            placeholder="Choose a campus"
            options={optionsOf(campuses.data?.items)}
            value={branchId}
            onChange={setBranchId}
          />
          <SelectField
            required
            label="Year group"
            placeholder="Choose a year group"
            options={optionsOf(yearGroups.data)}
            value={gradeLevelId}
            onChange={setGradeLevelId}
          />
          <Field
            required
            label="Section"
            hint="A letter or a short name — A, B, Blue."
            placeholder="A"
            letters="capital"
            maxLength={20}
            value={typedSection}
            onChangeText={setSection}
          />
          <SelectField
            label="Stream"
            hint="For year groups that split into streams."
            options={STREAMS}
            value={stream}
            onChange={setStream}
          />
        </>
      )}
      <Field
        required
        label="Capacity"
        hint="How many desks there are (1–200)."
        keyboardType="number-pad"
        value={typedCapacity}
        problem={typedCapacity && !fits ? 'A whole number from 1 to 200.' : undefined}
        onChangeText={setCapacity}
      />
      <SelectField
        label="Class teacher"
        options={[{ value: '', label: 'Nobody yet' }, ...(staff.data ?? [])]}
        value={classTeacherId}
        onChange={setClassTeacherId}
      />
      <Field label="Room" placeholder="Room 4" maxLength={60} value={typedRoom} onChangeText={setRoom} />
      {extra}
    </Sheet>
  );
}
