/*
 * Edits a child's health record without silently overwriting text that a colleague saved in the
 * meantime. The form shows the record as it was when the sheet opened, with the edits laid over
 * it. On saving, the record is read again, and each edited field is compared with the texts this
 * user already knows. An unfamiliar text stops the save and is shown at its field; saving again
 * goes through if nothing new has appeared. Fields that were not edited are sent as they stand in
 * the fresh record.
 */
import { useRef, useState } from 'react';
import { wellbeing, type HealthRecord } from '@/client/endpoints/wellbeing';
import { ToldError } from '@/client/errorText';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Field, type FieldProps } from '@/ui/Field';
import { readFigure } from '@/ui/figure';
import { phoneDigits } from '@/ui/numbers';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { useChange } from '@/ui/useChange';
import { useEdits } from '@/ui/useEdits';
import { HEALTH } from './clinic';

/**
 * The two left out are no text: consent is a switch and immunisations are a list.
 */
type TextField = Exclude<keyof HealthRecord, 'consentToTreat' | 'immunisations'>;

/**
 * Drives the form, the comparison and the request alike, so a field added here takes part in all
 * three. `figure` marks those that are read as numbers.
 */
const FIELDS: readonly (Pick<FieldProps, 'hint' | 'multiline' | 'keyboardType' | 'figure'> & {
  name: TextField;
  label: string;
})[] = [
  {
    name: 'allergies',
    label: 'Allergies',
    hint: 'Anything a person treating this child must know.',
    multiline: true,
  },
  { name: 'chronicConditions', label: 'Ongoing conditions', multiline: true },
  { name: 'regularMedication', label: 'Regular medication', multiline: true },
  { name: 'dietaryNeeds', label: 'Dietary needs' },
  { name: 'disabilities', label: 'Disability' },
  { name: 'emergencyContactName', label: 'Emergency contact' },
  { name: 'emergencyContactPhone', label: 'Their telephone', keyboardType: 'phone-pad' },
  { name: 'doctorName', label: 'Doctor' },
  { name: 'doctorPhone', label: 'Doctor’s telephone', keyboardType: 'phone-pad' },
  { name: 'hospitalName', label: 'Hospital' },
  { name: 'bloodGroup', label: 'Blood group' },
  { name: 'heightCm', label: 'Height', hint: 'In centimetres.', figure: 'decimal' },
  { name: 'weightKg', label: 'Weight', hint: 'In kilograms.', figure: 'decimal' },
];

type Typed = Record<TextField, string> & { consentToTreat: boolean };
/**
 * Turns null and missing values into empty text and numbers into strings, so every input has a
 * string to show and to compare.
 */
const typedIn = (health: HealthRecord) =>
  ({
    ...Object.fromEntries(FIELDS.map(({ name }) => [name, String(health[name] ?? '')])),
    consentToTreat: !!health.consentToTreat,
  }) as Typed;

/** A field and its text as the school keeps it: a figure as a number, their telephone with +251. */
const asKept = ({ name, figure }: (typeof FIELDS)[number], { [name]: text }: Typed) => {
  // Two spellings of one number must not pass for a colleague's change. An empty figure falls
  // through to the plain text below.
  if (figure && text.trim()) return `${name} ${readFigure(text)}`;
  // The name goes in front because all fields share one set: "Nuts" under allergies must not make
  // "Nuts" under dietary needs count as known.
  return `${name} ${name === 'emergencyContactPhone' ? phoneDigits(text) : text.trim()}`;
};

type HealthEditSheetProps = { studentId: string; health: HealthRecord; onClose: () => void };

export function HealthEditSheet({ studentId, health, onClose }: HealthEditSheetProps) {
  const { edits, edit } = useEdits<Typed>();
  // Fixed at the first render. If `health` is refreshed while the sheet is open, the text under
  // the user's hands stays put.
  const [begun] = useState(() => typedIn(health));
  const typed = { ...begun, ...edits };
  /** What is known of the fields: what stood there, what was typed here, and what she was told of a colleague’s words. */
  const known = useRef(new Set(FIELDS.map(field => asKept(field, begun))));
  // Only the texts that stopped the last save, by field name.
  const [theirs, setTheirs] = useState<Partial<Typed>>({});
  const save = useChange<void>(
    async () => {
      // The record is sent whole, and a colleague may have written an allergy into it meanwhile.
      const now = typedIn(await wellbeing.healthRecord<HealthRecord>(studentId));
      // Only edited fields can clash; the others take the colleague's text anyway.
      const written = FIELDS.filter(({ name }) => name in edits);
      // The user's own text counts as known, so a repeated save is not stopped by words that an
      // earlier attempt had already stored.
      written.forEach(field => known.current.add(asKept(field, typed)));
      const unread = written.filter(field => !known.current.has(asKept(field, now)));
      // Marked as known now, so the next save passes. Say the form began with "Nuts", the user
      // typed "Nuts, eggs" and the record now says "Milk": the first save stops and shows "Milk",
      // the second sends "Nuts, eggs". Were it "Fish" by then, it would stop again.
      unread.forEach(field => known.current.add(asKept(field, now)));
      // Runs before the throw, so the notes appear with the failure; with nothing unread it clears
      // the old ones.
      setTheirs(Object.fromEntries(unread.map(({ name }) => [name, now[name]])));
      if (unread.length)
        throw new ToldError('A colleague has written here, too. Put both together, and save again.');
      // The order matters: the fresh record first, then the edits over it. Starting from `begun`
      // would undo what a colleague wrote in other fields.
      const sent = { ...now, ...edits };
      const fields = Object.fromEntries(
        FIELDS.map(({ name, figure }) => {
          const text = sent[name].trim();
          // Text emptied by the user becomes null. A figure goes out as the string of its number.
          return [name, (figure && text ? String(readFigure(text)) : text) || null];
        }),
      );
      return wellbeing.updateHealthRecord(studentId, { ...fields, consentToTreat: sent.consentToTreat });
    },
    { touches: [HEALTH], done: 'Saved', failed: 'Not saved', onDone: onClose },
  );
  // A colleague's text takes the place of a field's own problem. It is tested against `undefined`
  // because a colleague may have emptied the field, which shows as a dash.
  const problems = fieldProblems(save.failure);
  return (
    <Sheet
      onClose={onClose}
      title="Update the health record"
      footer={<Button label="Save" busy={save.busy} onPress={save.run} />}
    >
      <SwitchField
        title="The school may obtain treatment in an emergency"
        detail="Without this the school must reach a parent first."
        value={typed.consentToTreat}
        onChange={consentToTreat => edit({ consentToTreat })}
      />
      {FIELDS.map(({ name, hint = 'Optional.', ...field }) => (
        <Field
          key={name}
          {...field}
          hint={hint}
          problem={
            theirs[name] === undefined ? problems[name] : `A colleague wrote: “${theirs[name] || '—'}”`
          }
          value={typed[name]}
          onChangeText={text => edit({ [name]: text })}
        />
      ))}
    </Sheet>
  );
}
