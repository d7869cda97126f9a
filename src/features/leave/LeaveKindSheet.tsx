/*
 * Collects the details of a new kind of leave and saves it through the shared save hook. The
 * fields live in local state as raw text and switches, and are trimmed and parsed only when the
 * hook asks for the body. The existing kinds are given to the hook together with a test on the
 * code, so that a sent kind can be recognised in the list. A failed save feeds back into the form
 * through the field problems, while a finished one closes the sheet.
 */
import { fieldProblems } from '@/client/fieldProblems';
import { useState } from 'react';
import { hr } from '@/client/endpoints/hr';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { readCount } from '@/ui/figure';
import { Sheet } from '@/ui/Sheet';
import { SwitchRow } from '@/ui/SwitchRow';
import { useSave } from '@/ui/useSave';
import { leaveTypesQuery } from './queries';

export function LeaveKindSheet({ onClose }: { onClose: () => void }) {
  const [name, setName] = useState('');
  const [code, setCode] = useState('');
  // Kept as text because the field edits text; readCount turns it into a number in the body. The
  // starting 0 stands for a kind with no yearly days set.
  const [days, setDays] = useState('0');
  const [isPaid, setPaid] = useState(true);
  const [carriesOver, setCarriesOver] = useState(false);
  const [needsEvidence, setNeedsEvidence] = useState(false);
  const add = useSave({
    list: leaveTypesQuery,
    // Name and code are trimmed here, and the button tests the same trimmed values, so a name or
    // code made only of spaces cannot be submitted.
    body: () => ({
      name: name.trim(),
      code: code.trim(),
      daysPerYear: readCount(days),
      ...{ isPaid, carriesOver, needsEvidence },
    }),
    add: hr.createLeaveType,
    // Compares with the sent code, which is already trimmed. The match is exact, so "STUDY" and
    // "Study" count as different kinds.
    isIt: (kind, sent) => kind.code === sent.code,
    touches: [['hr']],
    // Adding a kind hands out no days by itself, so the message points to the separate step that
    // creates the balances.
    done: (_, sent) => [`${sent.name} added`, 'Set up this year’s leave to give everybody their days of it.'],
    failed: 'Not added',
    onDone: onClose,
  });
  // Worked out again on each render from the latest failure. Only the daysPerYear problem is shown
  // beside its field.
  const problems = fieldProblems(add.failure);
  return (
    <Sheet
      onClose={onClose}
      title="Add a kind of leave"
      subtitle="Staff choose it when they ask for time off."
      footer={
        <Button label="Add it" disabled={!name.trim() || !code.trim()} busy={add.busy} onPress={add.run} />
      }
    >
      <Field
        label="Name"
        required
        maxLength={80}
        placeholder="Study leave"
        value={name}
        onChangeText={setName}
      />
      <Field
        label="Short code"
        required
        hint="Shown on the register, e.g. STUDY."
        letters="capital"
        maxLength={20}
        value={code}
        onChangeText={setCode}
      />
      <Field
        label="Days a year"
        problem={problems.daysPerYear}
        figure="count"
        value={days}
        onChangeText={setDays}
      />
      <Card padded={false}>
        <SwitchRow title="Paid" value={isPaid} onChange={setPaid} />
        <SwitchRow
          title="Unused days carry over"
          detail="To next year."
          value={carriesOver}
          onChange={setCarriesOver}
        />
        <SwitchRow
          title="Needs evidence"
          detail="Such as a doctor's note."
          value={needsEvidence}
          onChange={setNeedsEvidence}
        />
      </Card>
    </Sheet>
  );
}
