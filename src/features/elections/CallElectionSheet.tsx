/*
 * Collects what is needed to call an election and creates it in the present academic year. Title,
 * description and times are held as typed, then trimmed and completed with the year's id when the
 * form is sent. The button passes on both times only after checking that neither is null, so the
 * request is built from two real strings. The candidates are added later, from the election
 * itself.
 */
import { useState } from 'react';
import { FormError } from '@/client/formError';
import { operations } from '@/client/endpoints/operations';
import { presentMoment } from '@/device/clock';
import { Button } from '@/ui/Button';
import { DateTimeField } from '@/ui/DateTimeField';
import { Field } from '@/ui/Field';
import { Reading } from '@/ui/Reading';
import { usePresentYear } from '@/ui/schoolYear';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useSave } from '@/ui/useSave';
import { electionsQuery, type Electorate } from './election';

const KINDS = [
  { value: 'STUDENT_COUNCIL', label: 'Student council' },
  { value: 'BEST_TEACHER', label: 'Best teacher' },
  { value: 'OTHER', label: 'Something else' },
] as const;

const VOTERS = [
  { value: 'STUDENTS', label: 'Pupils' },
  { value: 'STAFF', label: 'Staff' },
  { value: 'EVERYONE', label: 'Everybody' },
] as const;

/**
 * Adds calendar days, not 168 hours, so the local time of day stays the same when the clocks
 * change. The date rolls over by itself: 28 January plus 7 is day 35, which becomes 4 February.
 */
const inAWeek = () => {
  const day = presentMoment();
  day.setDate(day.getDate() + 7);
  return day.toISOString();
};

export function CallElectionSheet({ onClose }: { onClose: () => void }) {
  const [title, setTitle] = useState('');
  const [description, setDescription] = useState('');
  const [kind, setKind] = useState<(typeof KINDS)[number]['value']>('STUDENT_COUNCIL');
  const [electorate, setElectorate] = useState<Electorate>('STUDENTS');
  // Both times start from functions, which React runs on the first render only, so later renders
  // do not move them. Null means that the field has been emptied.
  const [opensAt, setOpensAt] = useState<string | null>(() => presentMoment().toISOString());
  const [closesAt, setClosesAt] = useState<string | null>(inAWeek);
  const present = usePresentYear();
  const year = present.data;
  // Compares text, which follows time order as long as both are ISO strings in UTC, as the
  // starting values are. Equal times count as backwards too. An empty field does not, and is
  // caught separately by the button.
  const isBackwards = !!opensAt && !!closesAt && closesAt <= opensAt;

  const call = useSave({
    list: electionsQuery,
    // The two times arrive as arguments because the state may hold null, while the request needs
    // strings. A description of nothing but spaces is sent as undefined, not as an empty text.
    body: (open: { opensAt: string; closesAt: string }) => {
      // The button is disabled only while the year is undefined, so a null year gets past it and
      // is refused here with a reason.
      if (!year) throw new FormError('There is no open academic year to run an election in.');
      return {
        ...open,
        academicYearId: year.id,
        title: title.trim(),
        description: description.trim() || undefined,
        kind,
        electorate,
      };
    },
    add: operations.createElection,
    isIt: (called, sent) => called.title === sent.title,
    touches: [electionsQuery.queryKey],
    done: ['Called', 'Add the candidates, then open the voting.'],
    failed: 'Not called',
    onDone: onClose,
  });
  // The title needs 3 characters after trimming before the button works, so "  ab " with its 2 is
  // refused.
  return (
    <Sheet
      onClose={onClose}
      title="Call an election"
      subtitle="Add the candidates afterwards. Nothing is visible to the school until you open the voting."
      footer={
        <Button
          label="Call it"
          disabled={year === undefined || title.trim().length < 3 || !opensAt || !closesAt || isBackwards}
          busy={call.busy}
          onPress={() => opensAt && closesAt && call.run({ opensAt, closesAt })}
        />
      }
    >
      <Reading of={present} inForm loading={null} />
      <Field
        label="What is being decided"
        atLeast={3}
        required
        placeholder="Student president, 2026"
        maxLength={160}
        value={title}
        onChangeText={setTitle}
      />
      <Field
        label="Anything the school should know"
        hint="Optional."
        multiline
        value={description}
        onChangeText={setDescription}
      />
      <SelectField label="Kind" options={KINDS} value={kind} onChange={setKind} />
      <SelectField
        label="Who votes"
        hint="Whoever you choose votes once, and the ballot is secret."
        options={VOTERS}
        value={electorate}
        onChange={setElectorate}
      />
      <DateTimeField label="Opens" required value={opensAt} onChange={setOpensAt} />
      <DateTimeField
        label="Closes"
        required
        problem={isBackwards ? 'An election cannot close before it opens.' : undefined}
        value={closesAt}
        onChange={setClosesAt}
      />
    </Sheet>
  );
}
