/*
 * Draws the two halves of the admission form: the child, and the guardian together with the choice
 * of a login. Neither holds any state; values come from `form`, and a field passes its own key up
 * through `change`. When the school refuses the form, both get the same failure and pick out the
 * problems that belong to their fields.
 */
import { fieldProblems } from '@/client/fieldProblems';
import { utcDate } from '@/device/clock';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { InSight } from '@/ui/InSight';
import { choicesOf } from '@/ui/lists';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { SelectField } from '@/ui/SelectField';
import { SwitchField } from '@/ui/SwitchRow';
import type { Admission } from './admission';

/**
 * `as const` keeps the two values as literals, so the pick is typed as one of them and not as any
 * string.
 */
const GENDERS = [
  { value: 'FEMALE', label: 'Female' },
  { value: 'MALE', label: 'Male' },
] as const;

/**
 * The values are what the form stores; `choicesOf` turns them into options for the select.
 */
const RELATIONSHIPS = choicesOf([
  'MOTHER',
  'FATHER',
  'GRANDPARENT',
  'UNCLE',
  'AUNT',
  'SIBLING',
  'LEGAL_GUARDIAN',
  'OTHER',
]);

/**
 * One set of props for both halves, so that the sheet can spread the same object into them.
 * `change` takes a part of the form, not the whole.
 */
type AdmissionFieldsProps = {
  form: Admission;
  change: (changed: Partial<Admission>) => void;
  /** Why the school did not take the form. */
  failure: Error | null;
};

/**
 * Of the fields here, first name, grandfather's name and date of birth are marked as required. The
 * day of birth can be no later than today by UTC, and clearing it stores an empty string, because
 * the form holds no null for it.
 */
export function ChildFields({ form, change, failure }: AdmissionFieldsProps) {
  // Keyed by the school's names, which differ from those of the form: a problem with `middleName`
  // belongs to the father's name, `lastName` to the grandfather's and `fullNameAmharic` to the
  // Amharic name. A field added here needs the school's key, or its problem stays unseen.
  const problems = fieldProblems(failure);
  return (
    <Section plain title="The child">
      <Field
        required
        label="First name"
        autoCapitalize="words"
        value={form.firstName}
        problem={problems.firstName}
        onChangeText={firstName => change({ firstName })}
      />
      <Field
        label="Father's name"
        autoCapitalize="words"
        value={form.fatherName}
        problem={problems.middleName}
        onChangeText={fatherName => change({ fatherName })}
      />
      <Field
        required
        label="Grandfather's name"
        autoCapitalize="words"
        value={form.grandfatherName}
        problem={problems.lastName}
        onChangeText={grandfatherName => change({ grandfatherName })}
      />
      <Field
        label="Full name in Amharic"
        value={form.amharicName}
        problem={problems.fullNameAmharic}
        onChangeText={amharicName => change({ amharicName })}
      />
      <DateField
        required
        label="Date of birth"
        maximum={utcDate()}
        value={form.dateOfBirth}
        problem={problems.dateOfBirth}
        onChange={day => change({ dateOfBirth: day ?? '' })}
      />
      <Segmented options={GENDERS} value={form.gender} onChange={gender => change({ gender })} />
    </Section>
  );
}

/**
 * The telephone is wrapped in `InSight`, which gets the failure only when the phone itself has a
 * problem; a refusal over some other field does not concern it. The login switch is the student's
 * and not the guardian's, although it stands in this section.
 */
export function GuardianFields({ form, change, failure }: AdmissionFieldsProps) {
  // Looks below the first guardian in the list that was refused. `firstName` and `lastName`
  // therefore mean the guardian here, while the same keys without the prefix mean the child.
  const problems = fieldProblems(failure, 'guardians.0');
  return (
    <Section plain title="Who is responsible for them">
      <Field
        required
        label="First name"
        aria-label="Guardian's first name"
        autoCapitalize="words"
        value={form.guardianFirstName}
        problem={problems.firstName}
        onChangeText={guardianFirstName => change({ guardianFirstName })}
      />
      <Field
        required
        label="Last name"
        autoCapitalize="words"
        value={form.guardianLastName}
        problem={problems.lastName}
        onChangeText={guardianLastName => change({ guardianLastName })}
      />
      <SelectField
        label="Relationship"
        options={RELATIONSHIPS}
        value={form.relationship}
        onChange={relationship => change({ relationship })}
      />
      <InSight when={problems.phone && failure}>
        <Field
          required
          label="Telephone"
          hint="A guardian the school cannot reach is not one."
          placeholder="0911…"
          keyboardType="phone-pad"
          value={form.phone}
          problem={problems.phone}
          onChangeText={phone => change({ phone })}
        />
      </InSight>
      <Field
        label="Email"
        hint="Needed later if they are to have their own login."
        keyboardType="email-address"
        autoCapitalize="none"
        value={form.email}
        problem={problems.email}
        onChangeText={email => change({ email })}
      />
      <SwitchField
        title="Give the student a login now"
        detail="Off by default. A kindergarten pupil has nobody to sign in as."
        value={form.createLogin}
        onChange={createLogin => change({ createLogin })}
      />
    </Section>
  );
}
