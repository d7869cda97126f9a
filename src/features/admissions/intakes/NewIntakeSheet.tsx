/*
 * Collects the details of a new intake in a sheet and saves them as a draft. The fields live in
 * local state, mostly as typed text, and the places are edited through `PlaceFields` and read into
 * numbers by the helpers in `./intake`, both for the running total and for the seats that are
 * sent. The button stays disabled while `missing` lists a field; pressing it passes the closing
 * day to `create.run`, and `body` gathers the rest from state. Problems found in `create.failure`
 * are shown beside the fields they belong to.
 */
import { useState } from 'react';
import { admissions } from '@/client/endpoints/admissions';
import { fieldProblems } from '@/client/fieldProblems';
import { utcDate } from '@/device/clock';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { amountIn } from '@/ui/figure';
import { FormProblem } from '@/ui/FormProblem';
import { optionsOf } from '@/ui/lists';
import { useYears } from '@/ui/schoolYear';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { missingOf, StillMissing } from '@/ui/StillMissing';
import { Text } from '@/ui/Text';
import { useSave } from '@/ui/useSave';
import { intakesQuery, REQUIREMENTS, seatsOf, totalOf, type Intake, type TypedPlaces } from './intake';
import { PlaceFields } from './PlaceFields';

/** Prepares an intake; families see it once it is opened. */
export function NewIntakeSheet({ onClose }: { onClose: () => void }) {
  const [academicYearId, setYearId] = useState('');
  const [name, setName] = useState('');
  // Read once, when the sheet first renders, so a later render does not put back a day the user
  // has changed. The field ignores a cleared day, which keeps this a string throughout.
  const [opensOn, setOpensOn] = useState(() => utcDate());
  // Null until a day is picked. The button tests it again before calling `create.run`, because
  // `body` takes a plain string.
  const [closesOn, setClosesOn] = useState<string | null>(null);
  const [applicationFee, setFee] = useState('0');
  const [instructions, setInstructions] = useState('');
  const [places, setPlaces] = useState<TypedPlaces>({});
  const years = useYears();
  // Counts what is typed so far: '30' in one year group and '25' in another give 55. Text that
  // yields no number counts as 0.
  const total = totalOf(places);
  const create = useSave({
    list: intakesQuery,
    // Tidies the typed values on their way out. Instructions of spaces alone become undefined, and
    // a year group typed as 0 is dropped by `seatsOf`, so '30' and '0' send a single seat entry
    // with capacity 30.
    body: (lastDay: string) => ({
      academicYearId,
      name: name.trim(),
      opensOn,
      closesOn: lastDay,
      applicationFee: amountIn(applicationFee),
      instructions: instructions.trim() || undefined,
      seats: seatsOf(places),
      requirements: REQUIREMENTS,
    }),
    add: admissions.createCycle<Intake>,
    // It stays in its year.
    update: (id, { academicYearId: _, ...sent }) => admissions.updateCycle<Intake>(id, sent),
    about: sent => sent.academicYearId,
    // An `Intake` carries its year as a label while the body carries an id, so the id is looked up
    // among the loaded years first. If the year is not found there, the label is undefined and
    // nothing matches.
    isIt: (intake, sent) =>
      intake.name === sent.name &&
      intake.academicYear.label === years.data?.items.find(({ id }) => id === sent.academicYearId)?.label,
    touches: [['admissions']],
    done: `${name} created as a draft. Open it when you are ready.`,
    failed: 'Not saved',
    onDone: onClose,
  });
  // The keys are the labels used on the fields below, so keep the two in step. A total of 0 is
  // treated as not filled in: at least one year group needs a place.
  const missing = missingOf({
    'Academic year': academicYearId,
    'What to call it': name,
    Closes: closesOn ?? '',
    Places: total ? String(total) : '',
  });
  const problems = fieldProblems(create.failure);
  return (
    <Sheet
      onClose={onClose}
      title="New intake"
      subtitle={`${total} places in total.`}
      footer={
        <>
          <StillMissing fields={missing} />
          <Button
            label="Create as a draft"
            disabled={missing.length > 0}
            busy={create.busy}
            onPress={() => closesOn && create.run(closesOn)}
          />
        </>
      }
    >
      <FormProblem error={years.error} />
      <SelectField
        required
        label="Academic year"
        placeholder="Choose a year"
        options={optionsOf(years.data?.items)}
        value={academicYearId}
        onChange={setYearId}
      />
      <Field
        required
        label="What to call it"
        hint="Families see this on the form."
        placeholder="September 2027 intake"
        value={name}
        problem={problems.name}
        onChangeText={setName}
      />
      <DateField label="Opens" value={opensOn} onChange={day => day && setOpensOn(day)} />
      <DateField
        required
        label="Closes"
        minimum={opensOn}
        value={closesOn}
        problem={problems.closesOn}
        onChange={setClosesOn}
      />
      <Field
        label="Application fee (ETB)"
        hint="Leave at zero if applying is free."
        figure="amount"
        value={applicationFee}
        problem={problems.applicationFee}
        onChangeText={setFee}
      />
      <Field
        label="Instructions for families"
        hint="Shown at the top of the form."
        placeholder="Bring the original birth certificate to the interview."
        multiline
        value={instructions}
        problem={problems.instructions}
        onChangeText={setInstructions}
      />
      <Section plain title="Places">
        <Text variant="footnote" tone="secondary">
          A year group with no places cannot be applied to.
        </Text>
        <PlaceFields places={places} onChange={setPlaces} />
      </Section>
    </Sheet>
  );
}
