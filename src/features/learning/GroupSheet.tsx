/*
 * Forms a group of pupils or changes one, depending on whether `group` is null. Taps on the roll
 * and the leader picker write to raw state, and on every render that state is narrowed to pupils
 * who are still on the roll. The narrowed values feed the rows, the picker, the check for what is
 * missing and the body that is saved. `useSave` then either adds or updates through the same
 * endpoint and closes the sheet.
 */
import { useState } from 'react';
import type { ClassRosterEntry } from '@/client/endpoints/academic';
import { learning, type StudentGroup } from '@/client/endpoints/learning';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { toggled } from '@/ui/lists';
import { fullName } from '@/ui/names';
import { Row } from '@/ui/Row';
import type { ListQuery } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { missingOf, StillMissing } from '@/ui/StillMissing';
import { useSave } from '@/ui/useSave';

type GroupSheetProps = {
  courseId: string;
  /** The whole class. */
  roll: readonly ClassRosterEntry[];
  /** None when a new one is formed. */
  group: StudentGroup | null;
  list: ListQuery<StudentGroup>;
  onClose: () => void;
};

export function GroupSheet({ courseId, roll, group, list, onClose }: GroupSheetProps) {
  const [name, setName] = useState(group?.name ?? '');
  // These ids are kept as chosen, even those not on the roll. If `roll` is still empty while the
  // roster loads, nobody shows as chosen and Save stays disabled; the choice reappears when the
  // roll arrives.
  const [chosenIds, setChosenIds] = useState(group?.members.map(({ studentId }) => studentId) ?? []);
  const [chosenLeader, setLeader] = useState(group?.leaderStudentId ?? '');
  // Who has left the class stands nowhere on the sheet, and a group that they lead could hand nothing in.
  const members = roll.filter(({ id }) => chosenIds.includes(id));
  // The ids follow the order of the roll, not the order in which pupils were tapped.
  const studentIds = members.map(({ id }) => id);
  // A leader counts only while among the members. With a, b and c on the roll and a saved group of
  // a, b and d led by d, `studentIds` is [a, b] and the leader becomes '', so somebody else has to
  // be picked before saving.
  const leaderStudentId = studentIds.includes(chosenLeader) ? chosenLeader : '';

  const toggle = (id: string) => {
    setChosenIds(toggled(chosenIds, id));
    // Without this, a leader who is tapped out and later tapped back in would lead again unasked,
    // because `chosenLeader` would still hold their id.
    if (id === chosenLeader) setLeader('');
  };
  const save = useSave({
    list,
    id: group?.id,
    // Sends the narrowed ids and leader rather than the raw state, so saving also drops members
    // who are no longer on the roll.
    body: () => ({ name: name.trim(), leaderStudentId, studentIds }),
    add: body => learning.saveGroup(courseId, body),
    // The same call as for a new group; the `id` in the body is what tells the two apart.
    update: (id, body) => learning.saveGroup(courseId, { id, ...body }),
    writes: (now: StudentGroup) => [
      now.name,
      now.leaderStudentId,
      now.members.map(member => member.studentId),
    ],
    // `sent.name` is already trimmed by `body`, so blanks typed around the name do not spoil the
    // comparison.
    isIt: (added, sent) => added.name === sent.name,
    touches: [list.queryKey],
    done: [group ? 'Group changed' : 'Group formed', 'Everybody in it has been told.'],
    failed: 'Nothing changed',
    onDone: onClose,
  });
  // These values are texts, so the head count is turned into one: 0 or 1 pupils give '', two or
  // more give a word that is never shown as a count.
  const missing = missingOf({
    Name: name,
    'Who is in it': studentIds.length < 2 ? '' : 'enough',
    'Who leads it': leaderStudentId,
  });

  return (
    <Sheet
      onClose={onClose}
      title={group ? `Change ${group.name}` : 'Form a group'}
      footer={
        <>
          <StillMissing fields={missing} />
          <Button
            label={group ? 'Save' : 'Form it'}
            disabled={missing.length > 0}
            busy={save.busy}
            onPress={save.run}
          />
        </>
      }
    >
      <Field
        label="Name"
        required
        problem={fieldProblems(save.failure).name}
        placeholder="Group B — the water project"
        value={name}
        onChangeText={setName}
      />
      <SelectField
        label="Who leads it"
        required
        placeholder="Choose somebody"
        hint="The only one who can hand the work in. The mark is the whole group’s."
        options={members.map(pupil => ({ value: pupil.id, label: fullName(pupil) }))}
        value={leaderStudentId}
        onChange={setLeader}
      />
      <Section title={`Who is in it · ${studentIds.length}`} footer="At least two.">
        {roll.map(pupil => {
          const isChosen = studentIds.includes(pupil.id);
          return (
            <Row
              key={pupil.id}
              icon={isChosen ? 'check' : 'person'}
              hue={isChosen ? 'green' : 'slate'}
              title={fullName(pupil)}
              detail={pupil.studentNumber}
              selected={isChosen}
              onPress={() => toggle(pupil.id)}
            />
          );
        })}
      </Section>
    </Sheet>
  );
}
