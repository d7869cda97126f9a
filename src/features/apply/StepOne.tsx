/*
 * Takes down the child's details, either to start an application or to save the first step of one
 * that exists. Both ways draw the same child fields and save button over a form kept by useTyped,
 * and both hand the caller the application's id and code, with word on whether everything typed
 * was saved. Starting one also asks for the year group and contact details, can fill the form from
 * a photographed paper, and writes the new application into the query cache itself.
 */
import { useQueryClient } from '@tanstack/react-query';
import { apply } from '@/client/endpoints/apply';
import { fieldProblems } from '@/client/fieldProblems';
import { remember, type SavedApplication } from '@/client/savedApplication';
import { utcDate } from '@/device/clock';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { FormProblem } from '@/ui/FormProblem';
import { fullName } from '@/ui/names';
import { plural } from '@/ui/numbers';
import { SelectField } from '@/ui/SelectField';
import { StillMissing } from '@/ui/StillMissing';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { applicationKey, type Intake, type PublicApplication } from './application';
import { childStep, missingIn, newApplication, storedChild } from './child';
import { PaperForm } from './PaperForm';
import { useSaveStep } from './useSaveStep';
import { formOf, useTyped, type StepForm } from './useTyped';

const GENDERS = [
  { value: 'MALE', label: 'Male' },
  { value: 'FEMALE', label: 'Female' },
  { value: 'OTHER', label: 'Other' },
] as const;

/** `isAll` is false when more was typed while the step was on its way. */
type OnSaved = (saved: SavedApplication, isAll: boolean) => void;

interface NewProps {
  school: string;
  /** Somebody who works at the school takes it down for the family. */
  isStaff: boolean;
  intake: Intake;
  onSaved: OnSaved;
}

/** The first step of a new application, which brings it into being. */
export function NewChild({ school, isStaff, intake, onSaved }: NewProps) {
  const cache = useQueryClient();
  // There is no application yet, so storedChild is called without one and the form goes by the
  // school, where KnownChild uses formOf(saved).
  const { form, type, fillEmpty, settle } = useTyped(school, 1, storedChild());
  const start = useChange(
    (fields: StepForm) =>
      apply.start<Pick<PublicApplication, 'id' | 'trackingCode'>>(school, newApplication(fields, intake.id)),
    {
      // The order counts: the new application is in the cache before onSaved tells the caller, so
      // whatever opens next can find it under applicationKey(saved).
      onDone: (answer, fields) => {
        const saved = { id: answer.id, code: answer.trackingCode, school, isByStaff: isStaff };
        // Not awaited, so the family moves on without waiting for it.
        void remember(saved);
        // Built from the fields that were sent and not from the present form, so the cached copy
        // matches what the school was given. The answer is spread last below, so its id and
        // tracking code win over any earlier value of the same name.
        const child = newApplication(fields, intake.id);
        // The next step stands at once, also where the line is slow.
        cache.setQueryData<PublicApplication>(applicationKey(saved), {
          status: 'DRAFT',
          completedStep: 1,
          studentName: fullName(child),
          applicationNumber: null,
          submittedAt: null,
          documents: [],
          ...child,
          ...answer,
        });
        // settle is given the fields as sent, and its result becomes isAll.
        onSaved(saved, settle(fields));
      },
    },
  );
  const problems = fieldProblems(start.error);
  // A full year group cannot be chosen: of seats with 4, 0 and 1 remaining, the first and the last
  // are offered.
  const seats = intake.seats.filter(({ remaining }) => remaining > 0);
  // missingIn gets true here and false in KnownChild, which shows no inputs for the year group or
  // the telephone and so could not have the family fill them in.
  return (
    <>
      <FormProblem error={start.error} />
      <PaperForm school={school} intake={intake} onRead={fillEmpty} />
      {/* No later step asks for the telephone: what is typed too late would be lost. */}
      <Fields closed={start.busy} style={{ gap: space.lg }}>
        <ChildFields form={form} problems={problems} type={type} />
        <SelectField
          required
          label="Applying for"
          placeholder="Choose a year group"
          options={seats.map(({ gradeLevel, remaining }) => ({
            value: gradeLevel.id,
            label: gradeLevel.name,
            detail: plural(remaining, 'place'),
          }))}
          value={String(form.gradeLevelId ?? '')}
          problem={problems.gradeLevelId}
          onChange={gradeLevelId => type({ gradeLevelId })}
        />
        <Field
          required
          label="Your phone number"
          hint="This is how the school will reach you."
          placeholder="0912 345 678"
          keyboardType="phone-pad"
          autoComplete="tel"
          value={String(form.contactPhone ?? '')}
          problem={problems.contactPhone}
          onChangeText={contactPhone => type({ contactPhone })}
        />
        <Field
          label="Your email (optional)"
          keyboardType="email-address"
          autoCapitalize="none"
          autoComplete="email"
          value={String(form.contactEmail ?? '')}
          problem={problems.contactEmail}
          onChangeText={contactEmail => type({ contactEmail })}
        />
      </Fields>
      <SaveButton missing={missingIn(form, true)} busy={start.busy} onPress={() => start.run(form)} />
    </>
  );
}

interface KnownProps {
  saved: SavedApplication;
  application: PublicApplication;
  onSaved: OnSaved;
}

/** The same step of an application that exists. */
export function KnownChild({ saved, application, onSaved }: KnownProps) {
  // Keyed by the saved application and filled from what the school has of it, so the step can be
  // opened again after later ones.
  const { form, own, type, settle } = useTyped(formOf(saved), 1, storedChild(application));
  const save = useSaveStep(saved, 1, own, storedChild, childStep, (sent, { id, trackingCode }) => {
    // A copy, so `saved` itself stays unchanged. The id and tracking code are taken from the
    // school's answer, and the rest, such as the school, is carried over.
    const next = { ...saved, id, code: trackingCode };
    // An application marked as looked up still goes on to onSaved, but it is not remembered here.
    if (!saved.isLookedUp) void remember(next);
    onSaved(next, settle(sent));
  });
  return (
    <>
      <FormProblem error={save.error} />
      <ChildFields form={form} problems={fieldProblems(save.error)} type={type} />
      <SaveButton missing={missingIn(form, false)} busy={save.busy} onPress={() => save.run(form)} />
    </>
  );
}

/**
 * Has no `disabled`, so the props spread onto the button cannot undo the one worked out from
 * `missing`.
 */
type SaveButtonProps = { missing: readonly string[]; busy: boolean; onPress: () => void };

/**
 * One list does both jobs: it names what is still to be filled in and keeps the button off until
 * it is empty.
 */
const SaveButton = ({ missing, ...props }: SaveButtonProps) => (
  <>
    <StillMissing fields={missing} />
    <Button label="Save and continue" disabled={missing.length > 0} {...props} />
    <Text variant="caption" tone="secondary" style={{ textAlign: 'center' }}>
      Saved as you go.
    </Text>
  </>
);

type ChildFieldsProps = {
  form: StepForm;
  problems: Partial<Record<string, string>>;
  type: (fields: StepForm) => void;
};

/**
 * Holds no state of its own: each change goes up through `type` as an object with just the one
 * field that changed.
 */
function ChildFields({ form, problems, type }: ChildFieldsProps) {
  // Ties value, problem and change to one name, so they cannot drift apart: text('lastName') reads
  // form.lastName and problems.lastName, and typing calls type({ lastName: value }). A field not
  // filled in yet shows an empty string.
  const text = (name: string) => ({
    value: String(form[name] ?? ''),
    problem: problems[name],
    autoCapitalize: 'words' as const,
    onChangeText: (value: string) => type({ [name]: value }),
  });
  // Clearing the date puts an empty string in the form, the same as the field shows when there is
  // none. The cast on gender is for TypeScript alone and checks nothing at run time.
  return (
    <>
      <Text variant="title3" role="heading">
        About the child
      </Text>
      <Field required label="First name" {...text('firstName')} />
      <Field label="Father's name" hint="The child's middle name." {...text('middleName')} />
      <Field required label="Grandfather's name" hint="The child's last name." {...text('lastName')} />
      <SelectField
        required
        label="Gender"
        placeholder="Choose"
        options={GENDERS}
        value={form.gender as 'MALE'}
        problem={problems.gender}
        onChange={gender => type({ gender })}
      />
      <DateField
        required
        label="Date of birth"
        maximum={utcDate()}
        value={String(form.dateOfBirth ?? '')}
        problem={problems.dateOfBirth}
        onChange={day => type({ dateOfBirth: day ?? '' })}
      />
      <Field label="Place of birth (optional)" {...text('placeOfBirth')} />
    </>
  );
}
