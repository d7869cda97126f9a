/*
 * Takes down one vaccination for the pupil given by studentId. What is typed stays in local state
 * until the button runs the save, which turns it into a body and hands it to addImmunisation. The
 * two dates are tied together, so that the next due date does not stay earlier than the day given.
 */
import { useState } from 'react';
import { wellbeing, type HealthRecord } from '@/client/endpoints/wellbeing';
import { utcDate } from '@/device/clock';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { useSave } from '@/ui/useSave';
import { HEALTH } from './clinic';

export function ImmunisationSheet({ studentId, onClose }: { studentId: string; onClose: () => void }) {
  const [typed, setVaccine] = useState('');
  const [dose, setDose] = useState('');
  const [givenOn, setGivenOn] = useState(() => utcDate());
  const [nextDueOn, setNextDueOn] = useState<string | null>(null);
  // The button's length check and the body share this trimmed text, so spaces neither count nor
  // get sent: " BCG " is three characters and passes, " B " is one and does not.
  const vaccine = typed.trim();

  const record = useSave({
    list: {
      queryKey: [...HEALTH, studentId, 'immunisations'],
      queryFn: async () => (await wellbeing.healthRecord<HealthRecord>(studentId)).immunisations,
    },
    body: () => ({
      vaccine,
      dose: dose.trim() || undefined,
      givenOn,
      nextDueOn: nextDueOn ?? undefined,
    }),
    add: given => wellbeing.addImmunisation(studentId, given),
    // The stored date may carry a time after the day, so its first ten characters are compared
    // with the plain day that was sent.
    isIt: (added, sent) => added.vaccine === sent.vaccine && added.givenOn.slice(0, 10) === sent.givenOn,
    touches: [HEALTH],
    done: 'Recorded',
    failed: 'Not recorded',
    onDone: onClose,
  });
  return (
    <Sheet
      onClose={onClose}
      title="Record an immunisation"
      subtitle="Given at school, or shown to the school on a card."
      footer={
        <Button label="Record it" disabled={vaccine.length < 2} busy={record.busy} onPress={record.run} />
      }
    >
      <Field
        label="Vaccine"
        required
        placeholder="Measles"
        maxLength={120}
        value={typed}
        onChangeText={setVaccine}
      />
      <Field
        label="Dose"
        hint="Optional."
        placeholder="Second"
        maxLength={40}
        value={dose}
        onChangeText={setDose}
      />
      <DateField
        label="Given on"
        value={givenOn}
        onChange={day => {
          if (!day) return;
          setGivenOn(day);
          // Day strings with the year first sort as dates, so < is enough. With the next dose due
          // on 1 March, moving the given day to 10 April clears it, while moving it to 1 March
          // keeps it.
          if (nextDueOn && nextDueOn < day) setNextDueOn(null);
        }}
      />
      <DateField
        label="Next due"
        hint="Optional. So the clinic can chase it."
        minimum={givenOn}
        clearable
        value={nextDueOn}
        onChange={setNextDueOn}
      />
    </Sheet>
  );
}
