/*
 * Draws whichever middle step it is given from a table of fields, so the steps differ in data and
 * not in markup. useTyped takes what the school has stored and gives back the form that the inputs
 * show and write into by name. The button hands the whole form to useSaveStep, and the caller
 * moves on only after what was sent has been settled.
 */
import { fieldProblems } from '@/client/fieldProblems';
import type { SavedApplication } from '@/client/savedApplication';
import { Field } from '@/ui/Field';
import { FormProblem } from '@/ui/FormProblem';
import { lastingHint } from '@/ui/lastingHint';
import { SelectField } from '@/ui/SelectField';
import { SwitchField } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { STEP_TITLES, type Intake, type PublicApplication } from './application';
import { StepButtons } from './StepButtons';
import {
  payloadFor,
  RELATIONSHIPS,
  STEP_FIELDS,
  storedFields,
  type MiddleStep,
  type StepField,
} from './steps';
import { useSaveStep } from './useSaveStep';
import { formOf, useTyped } from './useTyped';

type LaterStepProps = {
  saved: SavedApplication;
  application: PublicApplication;
  step: MiddleStep;
  intake: Intake | null;
  onBack: () => void;
  onNext: () => void;
};

/** One of the steps between the child and the documents. */
export function LaterStep({ saved, application, step, intake, onBack, onNext }: LaterStepProps) {
  // What the school has, not what was typed: it goes into useTyped, and each input also gets its
  // own stored value as `before`.
  const stored = storedFields(step, application);
  const { form, own, type, settle } = useTyped(formOf(saved), step, stored);
  // Two translations meet here: storedFields turns an application into form fields, and payloadFor
  // turns form fields into what the step sends. settle is given the fields as sent, and where it
  // answers false the step stays open.
  const save = useSaveStep(
    saved,
    step,
    own,
    now => storedFields(step, now),
    fields => payloadFor(step, fields),
    // What was typed while the step was on its way is saved with the next press.
    sent => settle(sent) && onNext(),
  );
  const problems = fieldProblems(save.error);
  // Empty without an intake. Seats are listed whatever they have remaining, whereas NewChild
  // offers only those with a place left.
  const yearGroups = (intake?.seats ?? []).map(({ gradeLevel: { id, name } }) => ({
    value: id,
    label: name,
  }));
  // A field with a `behind` shows only while the form's value of that name is truthy, so turning
  // on a switch brings in its dependants at once. Hiding a field does not clear it: save.run still
  // gets the whole form.
  return (
    <>
      <FormProblem error={save.error} />
      <Text variant="title3" role="heading">
        {STEP_TITLES[step - 1]}
      </Text>
      {STEP_FIELDS[step]
        .filter(({ behind }) => !behind || form[behind])
        .map(field => (
          <StepInput
            key={field.name}
            field={field}
            value={form[field.name]}
            problem={problems[field.name]}
            before={String(stored[field.name])}
            yearGroups={yearGroups}
            onChange={value => type({ [field.name]: value })}
          />
        ))}
      <StepButtons
        onBack={onBack}
        label="Save and continue"
        busy={save.busy}
        onPress={() => save.run(form)}
      />
    </>
  );
}

type StepInputProps = {
  field: StepField;
  value?: string | boolean;
  problem?: string;
  /** What the school has. */
  before: string;
  yearGroups: { value: string; label: string }[];
  onChange: (value: string | boolean) => void;
};

function StepInput({ field, value, before, problem, yearGroups, onChange }: StepInputProps) {
  const { kind, label, hint, placeholder, required } = field;
  // Only a real true shows as on, so a missing value reads as off.
  if (kind === 'switch') {
    return <SwitchField title={label} value={value === true} onChange={onChange} />;
  }
  // All the kinds below work on text, so a value not yet there becomes an empty string.
  const text = String(value ?? '');
  if (kind === 'relationship' || kind === 'yearGroup') {
    return (
      <SelectField
        label={label}
        options={kind === 'relationship' ? RELATIONSHIPS : yearGroups}
        value={text}
        problem={problem}
        onChange={onChange}
      />
    );
  }
  // An optional phone or email gets a hint worked out from the present text and the stored one, in
  // place of the hint in its field definition. A required one keeps its own.
  const isLasting = (kind === 'phone' || kind === 'email') && !required;
  return (
    <Field
      {...{ label, placeholder, problem, required }}
      hint={isLasting ? lastingHint(text, before) : hint}
      {...KEYBOARDS[kind]}
      multiline={kind === 'lines'}
      value={text}
      onChangeText={onChange}
    />
  );
}

/**
 * Read by kind and spread into Field. The kinds without special needs have an empty entry so that
 * the lookup type-checks; switch, relationship and yearGroup have returned before it.
 */
const KEYBOARDS = {
  text: {},
  lines: {},
  phone: { keyboardType: 'phone-pad' },
  email: { keyboardType: 'email-address', autoCapitalize: 'none' },
} as const;
