/*
 * Shows form fields, sheets, toasts and questions in working order, with state held locally and no
 * data sent anywhere by this code. The upper part is one held form that contains a reason field
 * and a long list of other fields; its button never submits but counts refusals, which brings up
 * the missing-reason problem. Below it, buttons open sheets, two of which ask for a reason: one
 * rejects after a delay, the other reports success. The last buttons raise messages through the
 * toast, the confirmation and the device notice.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { ApiError } from '@/client/http';
import { notice } from '@/device/question';
import { Button } from '@/ui/Button';
import { confirm } from '@/ui/confirm';
import { ColourField } from '@/ui/ColourField';
import { DateField } from '@/ui/DateField';
import { DateTimeField } from '@/ui/DateTimeField';
import { Field } from '@/ui/Field';
import { FieldPair } from '@/ui/FieldPair';
import { HeldForm } from '@/ui/HeldForm';
import { InSight } from '@/ui/InSight';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { StillMissing } from '@/ui/StillMissing';
import { SwitchField, SwitchRow } from '@/ui/SwitchRow';
import { useToast } from '@/ui/toast';
import { useSheet } from '@/ui/useSheet';

/**
 * Plain names here; Fields turns them into options with the same text as value and label.
 */
const REGIONS = [
  'Addis Ababa',
  'Afar',
  'Amhara',
  'Dire Dawa',
  'Harari',
  'Oromia',
  'Sidama',
  'Somali',
  'Tigray',
];
/**
 * The value equals the label, so the initial 'Awash' in Fields finds its option, with "House
 * Awash" as the detail.
 */
const HOUSES = ['Abay', 'Awash', 'Omo'].map(name => ({ value: name, label: name, detail: `House ${name}` }));
/**
 * A list long enough to try the picker with many options. Values count from 0 and labels from 1:
 * the first entry is '0', "Pupil 1", ST-10000 and the last is '1999', "Pupil 2000", ST-11999. It
 * is built once at module level, so rendering does not create 2000 objects again.
 */
const PUPILS = Array.from({ length: 2000 }, (_, index) => ({
  value: String(index),
  label: `Pupil ${index + 1}`,
  detail: `ST-${10_000 + index}`,
}));

/** Fields, sheets, toasts and questions. */
export function Forms() {
  const [reason, setReason] = useState('');
  // A counter and not a flag, because InSight receives it as when: a second press changes it from
  // 1 to 2, whereas a boolean would stay true and the prop would not change. At 0 it is falsy, so
  // no problem is shown before the first press. Afterwards the problem depends on the reason
  // alone: typing removes it, and emptying the field brings it back.
  const [refusals, setRefusals] = useState(0);
  return (
    <View style={{ gap: 16 }}>
      <HeldForm>
        <InSight when={refusals}>
          <Field
            label="Reason"
            multiline
            value={reason}
            onChangeText={setReason}
            hint="With three lines in it, the page asks before it is left."
            problem={refusals && !reason ? 'Say why.' : undefined}
          />
        </InSight>
        <Fields />
        <Button label="Send without a reason" onPress={() => setRefusals(refusals + 1)} />
      </HeldForm>
      <Sheets />
      <Messages />
    </View>
  );
}

/**
 * Fields with a value and a setter are controlled by the state below; those with defaultValue keep
 * their own text, and nothing here reads it back. Several props show a field beside a contrasting
 * case, such as a hint together with a problem, or a FieldPair with and without hinted.
 */
function Fields() {
  const [name, setName] = useState('');
  // Starts with four characters, below the ten given as atLeast, so the field opens with a text
  // that is still too short.
  const [note, setNote] = useState('Late');
  const [region, setRegion] = useState('');
  const [house, setHouse] = useState('Awash');
  const [pupil, setPupil] = useState('');
  // A calendar day as year-month-day text, the same form as the maximum of 2025-12-31. Null means
  // no date, which the state must allow because the field is clearable.
  const [day, setDay] = useState<string | null>('2025-03-07');
  const [due, setDue] = useState<string | null>(null);
  // Drives three switches. The e-mail one is inverted both ways: it shows !on and stores !next, so
  // turning it on sets this to false and turns off "Text messages" and "Shown on the website"
  // together.
  const [on, setOn] = useState(true);
  const [colour, setColour] = useState('#155A46');
  return (
    <>
      <Field
        label="Name"
        required
        value={name}
        onChangeText={setName}
        placeholder="Almaz Bekele"
        hint="As in the register."
      />
      <StillMissing fields={['Name', 'Region', 'House', 'Pupil']} />
      <FieldPair>
        <Field label="From" figure="amount" defaultValue="601" />
        <Field label="Up to" figure="amount" placeholder="and above" />
      </FieldPair>
      <FieldPair hinted>
        <Field label="Pass mark" figure="decimal" defaultValue="50" />
        <Field label="Points at the top" figure="decimal" defaultValue="4" hint="4 for a 4.0 GPA." />
      </FieldPair>
      <Field
        label="Phone"
        keyboardType="phone-pad"
        defaultValue="0911"
        problem="Must have 10 digits"
        hint="Hidden by the problem."
      />
      <Field
        label="Note"
        multiline
        atLeast={10}
        placeholder="What happened?"
        value={note}
        onChangeText={setNote}
      />
      <ColourField label="Colour" value={colour} onChangeText={setColour} />
      <SelectField
        label="Region"
        value={region}
        onChange={setRegion}
        placeholder="Choose a region"
        options={REGIONS.map(label => ({ value: label, label }))}
      />
      <SelectField
        label="House"
        value={house}
        onChange={setHouse}
        options={HOUSES}
        problem="This house is full"
      />
      <SelectField label="Pupil" value={pupil} onChange={setPupil} options={PUPILS} />
      <SelectField label="Closed" value="" onChange={setHouse} options={HOUSES} disabled />
      <DateField label="Born on" value={day} onChange={setDay} clearable maximum="2025-12-31" />
      <DateTimeField
        label="Due"
        value={due}
        onChange={setDue}
        clearable
        defaultTime="08:00"
        hint="On this phone’s clock."
      />
      <View>
        <SwitchRow title="Text messages" detail="Sent to the first guardian." value={on} onChange={setOn} />
        <SwitchRow title="E-mail" value={!on} onChange={next => setOn(!next)} />
        <SwitchRow title="Security alerts" value onChange={() => {}} disabled />
      </View>
      <SwitchField title="Shown on the website" value={on} onChange={setOn} />
    </>
  );
}

/**
 * Each sheet has its own useSheet, so opening one does not touch the others. They are opened
 * without a value, which is why the callbacks ignore their first argument. "Add" in the form sheet
 * shows a toast and does not call close, so the sheet is left open.
 */
function Sheets() {
  const toast = useToast();
  const form = useSheet();
  const bare = useSheet();
  const failing = useSheet();
  const deletion = useSheet();
  // Separate from the house in Fields. Because it is held here and not inside the sheet, the
  // chosen house is still there when the form is opened again.
  const [house, setHouse] = useState('');
  // Given to ReasonSheet as onConfirm, which has to cope with a promise that rejects. The 600 ms
  // wait leaves time to see the sheet at work before the error arrives. The deletion sheet passes
  // a function that shows its toast at once.
  const fail = async () => {
    await new Promise(resolve => setTimeout(resolve, 600));
    throw new ApiError(0, 'NETWORK', 'offline');
  };
  return (
    <>
      <Button label="Sheet with a form" variant="tinted" onPress={form.open} />
      <Button label="Bare sheet" variant="tinted" onPress={bare.open} />
      <Button label="Reason that fails" variant="tinted" onPress={failing.open} />
      <Button label="Reason that goes through" variant="destructive" onPress={deletion.open} />
      {form.show((_, close) => (
        <Sheet
          onClose={close}
          title="New club member"
          subtitle="Chess Club"
          footer={
            <Button
              label="Add"
              onPress={() => toast.success('Almaz Bekele added', 'Chess Club now has 12 members.')}
            />
          }
        >
          <Field label="Name" />
          <SelectField label="House" value={house} onChange={setHouse} options={HOUSES} />
          <DateField label="From" value={null} onChange={() => {}} />
        </Sheet>
      ))}
      {bare.show((_, close) => (
        <Sheet onClose={close}>
          <SwitchRow title="Without a title" value onChange={() => {}} />
        </Sheet>
      ))}
      {failing.show((_, close) => (
        <ReasonSheet
          onClose={close}
          title="Reopen the register?"
          description="Grade 9 B, Monday 3 March"
          confirmLabel="Reopen"
          placeholder="The class was marked twice."
          onConfirm={fail}
        />
      ))}
      {deletion.show((_, close) => (
        <ReasonSheet
          onClose={close}
          title="Delete the exam?"
          confirmLabel="Delete"
          destructive
          onConfirm={() => toast.success('Exam deleted')}
        />
      ))}
    </>
  );
}

/**
 * Success and error go straight to the toast with a title and a detail. The notice takes another
 * route, through the device module, and needs no hook.
 */
function Messages() {
  const toast = useToast();
  const ask = async () => {
    // The code waits here until the question is answered. The arguments are the question, the
    // label that agrees, the label that declines and the explanation.
    const yes = await confirm(
      'Submit the register?',
      'Submit',
      'Cancel',
      'Marks change only by correction after that.',
    );
    // Runs for either answer, so declining is visible as "No" and not as silence.
    toast.info(yes ? 'Yes' : 'No');
  };
  return (
    <>
      <Button
        label="Success"
        variant="tinted"
        onPress={() => toast.success('Register saved', '32 pupils, 2 absent')}
      />
      <Button
        label="Error"
        variant="tinted"
        onPress={() =>
          toast.error('Not saved', 'Can’t reach the school. Check your connection and try again.')
        }
      />
      <Button label="Question" variant="tinted" onPress={ask} />
      <Button
        label="Notice"
        variant="tinted"
        onPress={() => notice('Library', 'This book is already asked for.')}
      />
    </>
  );
}
