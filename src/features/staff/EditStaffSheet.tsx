/*
 * Edits the staff record of one member and sends the result to the server. Each field starts from
 * the record and is kept as local state; from these, `changes` is worked out anew at each render,
 * and Save sends it as it then stands. Some fields go along every time, others only when they
 * differ from the record or have a value. The sheet closes when the save is done.
 */
import { fieldProblems } from '@/client/fieldProblems';
import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { hr, type StaffMember } from '@/client/endpoints/hr';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { amountIn } from '@/ui/figure';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { sameFieldsAs } from '@/ui/useSheet';
import { EMPLOYMENT_TERMS, nameOf, STAFF_KINDS } from './staff';

type EditStaffSheetProps = { member: StaffMember; onClose: () => void };

export function EditStaffSheet({ member, onClose }: EditStaffSheetProps) {
  // Guards two places: the pay field is not drawn without it, and `basicSalary` is not sent
  // either.
  const maySetPay = useCan()('payroll:manage', 'FULL');
  const [jobTitle, setJobTitle] = useState(member.jobTitle);
  // A missing department is edited as '', and the comparison in `changes` turns it into '' in the
  // same way, so an untouched field is no change.
  const [department, setDepartment] = useState(member.department ?? '');
  const [category, setCategory] = useState(member.category);
  const [employmentType, setEmploymentType] = useState(member.employmentType);
  const [basicSalary, setBasicSalary] = useState(member.basicSalary ?? '');
  // Keeps the day of a timestamp: '2030-06-30T00:00:00.000Z' becomes '2030-06-30'.
  const [contractEndsOn, setContractEndsOn] = useState(member.contractEndsOn?.slice(0, 10) ?? null);

  // Spreading `false` or '' adds no key, which is how a field is left out. A department that was
  // emptied is sent as '', since it differs from the record; one that was null and stays '' is not
  // sent. Pay that was emptied goes as '', and otherwise as what `amountIn` makes of the text. The
  // end of the contract goes along whenever there is one, changed or not.
  const changes = {
    jobTitle,
    category,
    employmentType,
    ...(department !== (member.department ?? '') && { department }),
    ...(maySetPay &&
      basicSalary !== (member.basicSalary ?? '') && {
        basicSalary: basicSalary.trim() && amountIn(basicSalary),
      }),
    ...(contractEndsOn && { contractEndsOn }),
    // The school judges the codes of its own records.
  } as Form<'updateStaff'>;
  // Takes no argument, as the request closes over `changes`. The key 'hr' is the beginning of
  // those of the staff list, the dashboard and the mailboxes.
  const save = useChange(() => hr.update(member.id, changes), {
    writes: sameFieldsAs(changes),
    touches: [['hr']],
    done: 'Saved.',
    failed: 'Not saved',
    onDone: onClose,
  });

  const problems = fieldProblems(save.failure);
  // A job title of spaces alone keeps Save disabled.
  return (
    <Sheet
      onClose={onClose}
      title={`Change ${nameOf(member)}`}
      footer={<Button label="Save" disabled={!jobTitle.trim()} busy={save.busy} onPress={save.run} />}
    >
      <Field label="Job title" required maxLength={120} value={jobTitle} onChangeText={setJobTitle} />
      <Field
        label="Department"
        maxLength={120}
        hint="Optional."
        value={department}
        onChangeText={setDepartment}
      />
      <SelectField label="Kind of staff" options={STAFF_KINDS} value={category} onChange={setCategory} />
      <SelectField
        label="Terms"
        options={EMPLOYMENT_TERMS}
        value={employmentType}
        onChange={setEmploymentType}
      />
      {maySetPay && (
        <Field
          label="Basic pay a month"
          problem={problems.basicSalary}
          hint="In birr, before allowances."
          figure="amount"
          value={basicSalary}
          onChangeText={setBasicSalary}
        />
      )}
      <DateField
        label="Contract ends"
        hint="Optional."
        // The school takes another day for one that it has, but not none.
        clearable={!member.contractEndsOn}
        value={contractEndsOn}
        onChange={setContractEndsOn}
      />
    </Sheet>
  );
}
