/*
 * Edits a department or creates one, and lets an existing one be closed. The fields start from the
 * department passed in and live in local state until Save turns them into one body for either
 * request. Saving and closing both check against departmentsQuery and both end by closing the
 * sheet. The choice of a head comes from a query of its own, narrowed to people who can take the
 * post.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { departments } from '@/client/endpoints/departments';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { goneFrom } from '@/ui/schoolLists';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { useSave } from '@/ui/useSave';
import { departmentsQuery, type SchoolDepartment } from './departmentsQuery';

interface HeadCandidate {
  id: string;
  name: string;
  email: string;
  /** The departments that they lead already. */
  heads: unknown[];
}

type DepartmentSheetProps = {
  /** None for a new one. */
  department: SchoolDepartment | null;
  onClose: () => void;
};

/**
 * The key of the candidates starts with the same word, so it falls under this one too: a changed
 * head also changes who is free.
 */
const touches = [['departments']];

export function DepartmentSheet({ department, onClose }: DepartmentSheetProps) {
  // The starting values are read on the first render only; showing another department needs a
  // newly mounted sheet.
  const [typedName, setName] = useState(department?.name ?? '');
  const [typedDescription, setDescription] = useState(department?.description ?? '');
  const [headUserId, setHead] = useState(department?.headUserId ?? '');
  // The trimmed name is what is measured, sent and later compared, so the three cannot disagree
  // over a stray space.
  const name = typedName.trim();
  const candidates = useQuery({
    queryKey: ['departments', 'heads'],
    queryFn: () => departments.heads<{ items: HeadCandidate[] }>(),
  });
  // Leaves out people who already lead a department, except the current head of this one, who
  // would otherwise be missing from the choices. Until the candidates are loaded the list is empty
  // and "Nobody yet" is the only option.
  const free = (candidates.data?.items ?? []).filter(
    ({ id, heads }) => id === department?.headUserId || !heads.length,
  );

  const save = useSave({
    list: departmentsQuery,
    id: department?.id,
    // A blank description or head is sent as null, so that clearing a field is stated in the
    // request. The body takes no argument, since it reads the fields of the current render.
    body: () => ({ name, description: typedDescription.trim() || null, headUserId: headUserId || null }),
    add: departments.create,
    update: departments.update,
    // A new department is recognised by name, the id being unknown to the sender.
    isIt: (added, sent) => added.name === sent.name,
    touches,
    done: department ? 'Department saved' : 'Department created',
    failed: 'Not saved',
    onDone: onClose,
  });
  // Departments are closed by id, and the button for it is drawn only when there is a department,
  // so a new one never gets here.
  const remove = useChange((id: string) => departments.remove(id), {
    touches,
    done: ['Department closed', 'Its subjects are now in no department.'],
    failed: 'Not closed',
    lookUp: goneFrom(departmentsQuery),
    onDone: onClose,
  });

  // Save waits for two characters after trimming: " A " has three typed but counts as one.
  return (
    <Sheet
      onClose={onClose}
      title={department ? `Edit ${department.name}` : 'New department'}
      footer={<Button label="Save" disabled={name.length < 2} busy={save.busy} onPress={save.run} />}
    >
      <Field
        label="Name"
        atLeast={2}
        required
        placeholder="Sciences"
        maxLength={120}
        value={typedName}
        onChangeText={setName}
      />
      <Field
        label="Description"
        multiline
        maxLength={1000}
        value={typedDescription}
        onChangeText={setDescription}
      />
      <SelectField
        label="Head of department"
        hint="Only accounts with the Department Head role, and each leads one department only."
        options={[
          { value: '', label: 'Nobody yet' },
          ...free.map(({ id, name, email }) => ({ value: id, label: name, detail: email })),
        ]}
        value={headUserId}
        onChange={setHead}
      />
      {department && (
        <Button
          variant="outline"
          label="Close department"
          busy={remove.busy}
          onPress={() => remove.run(department.id)}
        />
      )}
    </Sheet>
  );
}
