/*
 * Describes the fields of steps two to five as data and converts them to and from what the school
 * stores. STEP_FIELDS is the one list that both directions walk, so a field added there is read
 * and sent without further code here. storedFields fills the form, payloadFor builds what is sent,
 * and takenOut names the texts that were emptied, which payloadFor leaves out. useSaveStep merges
 * such a payload over the emptied texts.
 */
import type { Form } from '@/client/adapter';
import { GUARDIAN_RELATIONSHIPS } from '@/schemas';
import { choicesOf } from '@/ui/lists';
import type { StepForm } from './useTyped';

/**
 * The first step has its own code in child.ts, and the documents that follow step five are
 * uploaded as files, so neither has a field list here.
 */
export type MiddleStep = 2 | 3 | 4 | 5;

export interface StepField {
  /**
   * The key in the form, in the stored application and in the payload alike, so renaming it
   * changes what is sent.
   */
  name: string;
  label: string;
  /**
   * Only "switch" and "relationship" are converted in a special way below. The other kinds travel
   * as text, so a new kind with another type of value needs its own case in storedFields and
   * payloadFor.
   */
  kind: 'text' | 'lines' | 'phone' | 'email' | 'switch' | 'relationship' | 'yearGroup';
  hint?: string;
  placeholder?: string;
  /** Shown only while this switch is on. */
  behind?: string;
  /**
   * payloadFor does not enforce this: a required field left blank is dropped like an optional one.
   */
  required?: boolean;
}

export const RELATIONSHIPS = choicesOf(GUARDIAN_RELATIONSHIPS);

/** What the steps after the first ask for. */
export const STEP_FIELDS: Record<MiddleStep, readonly StepField[]> = {
  2: [
    { name: 'fatherName', label: "Father's full name (optional)", kind: 'text' },
    { name: 'motherName', label: "Mother's full name (optional)", kind: 'text' },
    {
      name: 'guardianName',
      label: "Guardian's full name (optional)",
      kind: 'text',
      hint: 'If different from the parents.',
    },
    { name: 'guardianRelationship', label: "You are the child's", kind: 'relationship' },
    { name: 'contactPhone', label: 'Phone number', kind: 'phone', required: true },
    { name: 'alternatePhone', label: 'Another number (optional)', kind: 'phone' },
    { name: 'contactEmail', label: 'Email (optional)', kind: 'email' },
    { name: 'guardianOccupation', label: 'Occupation (optional)', kind: 'text' },
    { name: 'address', label: 'Address (optional)', kind: 'lines' },
    { name: 'city', label: 'City (optional)', kind: 'text' },
    { name: 'subCity', label: 'Sub-city or woreda (optional)', kind: 'text' },
  ],
  3: [
    { name: 'gradeLevelId', label: 'Applying for', kind: 'yearGroup' },
    { name: 'previousSchool', label: 'Current or last school (optional)', kind: 'text' },
    { name: 'previousGrade', label: 'Grade completed (optional)', kind: 'text' },
    {
      name: 'previousResult',
      label: 'Last result (optional)',
      kind: 'text',
      hint: 'An average, a grade — whatever you have.',
    },
  ],
  4: [
    { name: 'bloodGroup', label: 'Blood group (optional)', kind: 'text' },
    { name: 'allergies', label: 'Allergies (optional)', kind: 'text', placeholder: 'None' },
    { name: 'medicalConditions', label: 'Medical conditions (optional)', kind: 'lines', placeholder: 'None' },
    { name: 'emergencyContactName', label: 'Emergency contact (optional)', kind: 'text' },
    { name: 'emergencyContactPhone', label: 'Emergency phone (optional)', kind: 'phone' },
    {
      name: 'hasSpecialNeeds',
      label: 'The child has a disability or additional needs the school should know about',
      kind: 'switch',
    },
    { name: 'specialNeedNotes', label: 'Tell us more', kind: 'lines', behind: 'hasSpecialNeeds' },
  ],
  5: [
    { name: 'needsTransport', label: 'The child will need the school bus', kind: 'switch' },
    {
      name: 'pickupLocation',
      label: 'Where should the bus collect them?',
      kind: 'text',
      behind: 'needsTransport',
    },
    { name: 'needsHostel', label: 'The child will board at the school', kind: 'switch' },
    {
      name: 'languagesSpoken',
      label: 'Languages spoken at home (optional)',
      kind: 'text',
      placeholder: 'Amharic, English',
    },
    { name: 'interests', label: 'Interests and activities (optional)', kind: 'lines' },
    { name: 'comments', label: 'Anything else the school should know (optional)', kind: 'lines' },
  ],
};

/** The fields of a step as the school has them. */
export const storedFields = (step: MiddleStep, application: Record<string, unknown>): StepForm =>
  Object.fromEntries(
    STEP_FIELDS[step].map(({ name, kind }) => [
      name,
      kind === 'switch'
        ? application[name] === true
        : String(application[name] ?? (kind === 'relationship' ? 'FATHER' : '')),
    ]),
  );

/** The school takes another number or address in place of one that it has, but not none. */
const LASTING = ['contactPhone', 'alternatePhone', 'emergencyContactPhone', 'contactEmail'];

/** The texts that a family has emptied. The school may have them, though nobody heard its answer. */
export const takenOut = (own: StepForm) =>
  Object.fromEntries(
    Object.keys(own)
      .filter(name => !String(own[name]).trim() && !LASTING.includes(name))
      .map(name => [name, '']),
  );

/** What a step sends: switches as they stand, and every text that says something. */
export function payloadFor(step: MiddleStep, form: StepForm): Form<'saveApplicationStep'>['data'] {
  // Goes by the field list, not by the form's keys, so anything else in the form is ignored.
  // Fields behind a switch are included even when it is off, which keeps a pickup location that
  // was typed earlier.
  const values = STEP_FIELDS[step].map(({ name, kind }) => {
    const value = form[name];
    // A switch absent from the form counts as off and is sent as false, never left out.
    if (kind === 'switch') return [name, value === true];
    const text = String(value ?? '').trim();
    // Blank text becomes undefined and is filtered out below. A relationship falls back to OTHER,
    // because a form that went through storedFields would already hold FATHER or the stored
    // choice.
    return [name, text || (kind === 'relationship' ? 'OTHER' : undefined)];
  });
  // Tests for undefined, not for falsiness, so that a switch that is off survives. The key has to
  // go entirely: merged over takenOut, an undefined value would replace the empty string that
  // clears a text. With interests blanked, takenOut gives "" and this payload has no interests, so
  // "" is what reaches the school.
  return Object.fromEntries(values.filter(([, value]) => value !== undefined));
}
