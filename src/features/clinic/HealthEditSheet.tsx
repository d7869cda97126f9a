import { useRef, useState } from 'react';
import { wellbeing, type HealthRecord } from '@/client/endpoints/wellbeing';
import { ToldError } from '@/client/errorText';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Field, type FieldProps } from '@/ui/Field';
import { readFigure } from '@/ui/figure';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { useChange } from '@/ui/useChange';
import { useEdits } from '@/ui/useEdits';
import { HEALTH } from './clinic';

type TextField = Exclude<keyof HealthRecord, 'consentToTreat' | 'immunisations'>;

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
const typedIn = (health: HealthRecord) =>
  ({
    ...Object.fromEntries(FIELDS.map(({ name }) => [name, String(health[name] ?? '')])),
    consentToTreat: !!health.consentToTreat,
  }) as Typed;

type HealthEditSheetProps = { studentId: string; health: HealthRecord; onClose: () => void };

export function HealthEditSheet({ studentId, health, onClose }: HealthEditSheetProps) {
  const { edits, edit } = useEdits<Typed>();
  const [begun] = useState(() => typedIn(health));
  const typed = { ...begun, ...edits };
  /** What is known of each field: what stood there, what was sent from here, and what a colleague wrote that was read. */
  const known = useRef<Partial<Typed>[]>([begun]);
  const [theirs, setTheirs] = useState<Partial<Typed>>({});
  const save = useChange<void>(
    async () => {
      // The record is sent whole, and a colleague may have written an allergy into it meanwhile.
      const now = typedIn(await wellbeing.healthRecord<HealthRecord>(studentId));
      const unread = FIELDS.filter(
        ({ name }) => name in edits && [...known.current, edits].every(one => one[name] !== now[name]),
      );
      setTheirs(Object.fromEntries(unread.map(({ name }) => [name, now[name]])));
      known.current.push(unread.length ? now : edits);
      if (unread.length)
        throw new ToldError('A colleague has written here, too. Put both together, and save again.');
      const sent = { ...now, ...edits };
      const fields = Object.fromEntries(
        FIELDS.map(({ name, figure }) => {
          const text = sent[name].trim();
          return [name, (figure && text ? String(readFigure(text)) : text) || null];
        }),
      );
      return wellbeing.updateHealthRecord(studentId, { ...fields, consentToTreat: sent.consentToTreat });
    },
    { touches: [HEALTH], done: 'Saved', failed: 'Not saved', onDone: onClose },
  );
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
