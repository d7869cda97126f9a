/*
 * A form that records one day on which a teacher cannot teach or would prefer not to, together
 * with the query that lists such records for a year. The teacher, day, kind and reason are local
 * state until the save builds a body from them. The same query is given to useSave as the list in
 * which the new record is to be recognised.
 */
import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { timetable } from '@/client/endpoints/timetable';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import type { SelectOption } from '@/ui/OptionSheet';
import { Segmented } from '@/ui/Segmented';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useSave } from '@/ui/useSave';
import { WEEKDAYS } from './week';

/**
 * Taken from the form's own type, so the two cannot drift apart. The field may be left out there,
 * and NonNullable removes that case because a choice is always set here.
 */
type Kind = NonNullable<Form<'teacherConstraint'>['kind']>;
const KINDS: { value: Kind; label: string }[] = [
  { value: 'UNAVAILABLE', label: 'Cannot' },
  { value: 'PREFER_NOT', label: 'Would rather not' },
];
/**
 * The select works with strings, so a day numbered 3 is offered as '3' and turned back into 3 when
 * the body is built.
 */
const DAYS = WEEKDAYS.map(({ value, label }) => ({ value: String(value), label }));

/** When a teacher is not to be scheduled. */
interface TeacherConstraint {
  id: string;
  teacherId: string;
  /** None for any day. */
  dayOfWeek?: number | null;
  /**
   * A plain string and not Kind, so an answer with some other value still fits the type.
   */
  kind: string;
  reason?: string | null;
}

/**
 * The year is the last part of the key, so the shorter key in touches is a prefix of it whichever
 * year is shown.
 */
export const constraintsQuery = (academicYearId: string) => ({
  queryKey: ['timetable', 'constraints', academicYearId],
  queryFn: () => timetable.constraints<{ items: TeacherConstraint[] }>({ academicYearId }),
});

type ConstraintSheetProps = {
  academicYearId: string;
  teachers: readonly SelectOption[];
  onClose: () => void;
};

/** Records a day on which a teacher cannot come, or would rather not. */
export function ConstraintSheet({ academicYearId, teachers, onClose }: ConstraintSheetProps) {
  const [teacherId, setTeacherId] = useState('');
  // Empty means not chosen yet. Number('') is 0, which would pass for a day, so the button has to
  // stay disabled until a day is picked.
  const [day, setDay] = useState('');
  const [kind, setKind] = useState<Kind>('UNAVAILABLE');
  const [reason, setReason] = useState('');
  const record = useSave({
    list: constraintsQuery(academicYearId),
    // Spaces around the reason are cut off, and a reason of nothing but spaces is left out.
    body: () => ({
      academicYearId,
      teacherId,
      dayOfWeek: Number(day),
      kind,
      reason: reason.trim() || undefined,
    }),
    add: timetable.addConstraint,
    // The reason is not compared: the same teacher, day and kind count as the same record whatever
    // was written. A record for any day never matches, since the day sent is a number.
    isIt: (added, sent) =>
      added.teacherId === sent.teacherId && added.dayOfWeek === sent.dayOfWeek && added.kind === sent.kind,
    // The kind is left out, so 'Cannot' and 'Would rather not' for the same teacher and day give
    // the same text.
    about: sent => `${sent.teacherId} ${sent.dayOfWeek}`,
    touches: [['timetable', 'constraints']],
    done: 'Recorded',
    failed: 'Not recorded',
    onDone: onClose,
  });
  return (
    <Sheet
      onClose={onClose}
      title="When a teacher cannot be scheduled"
      subtitle="A hard rule the generator will not break; a preference it breaks only if there is no other way."
      footer={
        <Button label="Record it" disabled={!teacherId || !day} busy={record.busy} onPress={record.run} />
      }
    >
      <SelectField
        label="Teacher"
        required
        placeholder="Choose a teacher"
        options={teachers}
        value={teacherId}
        onChange={setTeacherId}
      />
      <SelectField
        label="Day"
        required
        placeholder="Choose a day"
        options={DAYS}
        value={day}
        onChange={setDay}
      />
      <Segmented options={KINDS} value={kind} onChange={setKind} />
      <Field
        label="Why"
        hint="Optional."
        placeholder="Teaches at another school on Wednesdays"
        maxLength={200}
        value={reason}
        onChangeText={setReason}
      />
    </Sheet>
  );
}
