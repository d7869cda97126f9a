/*
 * Converts the first step between three shapes: what the school has stored, what the form holds,
 * and what is sent. Stored or photographed values become form texts, with an empty string for
 * whatever is absent. On the way out, texts are trimmed and optional ones that are blank become
 * undefined. A new application also asks for a grade and contact details, which a later save of
 * this step leaves out.
 */
import type { Form } from '@/client/adapter';
import { missingOf } from '@/ui/StillMissing';
import type { Intake, PublicApplication } from './application';
import { gradeCalled } from './gradeCalled';
import type { StepForm } from './useTyped';

const CHILD_FIELDS = ['firstName', 'middleName', 'lastName', 'gender', 'dateOfBirth', 'placeOfBirth'];
/** Asked with the first step of a new application only. */
const NEW_FIELDS = ['gradeLevelId', 'contactPhone', 'contactEmail'];

/**
 * A field that is missing from the form reads as an empty string, so callers need not test for
 * undefined.
 */
const textOf = (form: StepForm, name: string) => String(form[name] ?? '').trim();
const unlessEmpty = (form: StepForm, name: string) => textOf(form, name) || undefined;

/**
 * Without an application all fields start empty. The date keeps its first ten characters:
 * "2018-05-01T00:00:00.000Z" becomes "2018-05-01".
 */
export const storedChild = (application?: PublicApplication): StepForm =>
  Object.fromEntries(
    CHILD_FIELDS.map(name => [
      name,
      name === 'dateOfBirth'
        ? String(application?.[name] ?? '').slice(0, 10)
        : String(application?.[name] ?? ''),
    ]),
  );

/** What the first step cannot do without, as the form calls it. */
export const missingIn = (form: StepForm, isNew: boolean) =>
  missingOf({
    'First name': textOf(form, 'firstName'),
    'Grandfather’s name': textOf(form, 'lastName'),
    Gender: textOf(form, 'gender'),
    'Date of birth': textOf(form, 'dateOfBirth'),
    ...(isNew && {
      'Applying for': textOf(form, 'gradeLevelId'),
      'Your phone number': textOf(form, 'contactPhone'),
    }),
  });

const childData = (form: StepForm) => ({
  firstName: textOf(form, 'firstName'),
  middleName: unlessEmpty(form, 'middleName'),
  lastName: textOf(form, 'lastName'),
  gender: textOf(form, 'gender') as Form<'startApplication'>['gender'],
  dateOfBirth: textOf(form, 'dateOfBirth'),
  placeOfBirth: unlessEmpty(form, 'placeOfBirth'),
});

export const childStep = (form: StepForm): Form<'applicationStudentStep'> => ({
  ...childData(form),
  nationality: 'ET',
});

/**
 * The cycle comes from the caller, not from the form, since it is no field of this step.
 */
export const newApplication = (form: StepForm, cycleId: string): Form<'startApplication'> => ({
  ...childData(form),
  cycleId,
  gradeLevelId: textOf(form, 'gradeLevelId'),
  contactPhone: textOf(form, 'contactPhone'),
  contactEmail: unlessEmpty(form, 'contactEmail'),
});

/** What was read off a paper form, under the names of the first step's fields. */
export function readFields(read: Record<string, string | null | undefined>, { seats }: Intake): StepForm {
  // The paper names a grade in words, while the form needs an id. If no seat matches, the id is
  // undefined and becomes an empty string below, leaving the grade to be chosen.
  const values = { ...read, gradeLevelId: gradeCalled(read.grade, seats)?.id };
  return Object.fromEntries(
    [...CHILD_FIELDS, ...NEW_FIELDS].map(name => [name, (values as typeof read)[name] ?? '']),
  );
}
