/*
 * Adds a boarding house from a short form. Each field is kept as local state, and `useSave` turns
 * them into a request when the button is pressed. If the request fails, the failure is read back
 * into per-field problems, of which the one for the fee is shown beside its field.
 */
import { fieldProblems } from '@/client/fieldProblems';
import { useState } from 'react';
import { wellbeing } from '@/client/endpoints/wellbeing';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { amountIn } from '@/ui/figure';
import { choicesOf } from '@/ui/lists';
import { Segmented } from '@/ui/Segmented';
import { Sheet } from '@/ui/Sheet';
import { useSave } from '@/ui/useSave';
import { housesQuery } from './boarding';

const KINDS = choicesOf(['BOYS', 'GIRLS', 'MIXED']);

export function AddHouseSheet({ onClose }: { onClose: () => void }) {
  const [name, setName] = useState('');
  const [kind, setKind] = useState<(typeof KINDS)[number]['value']>('MIXED');
  const [phone, setPhone] = useState('');
  // The fee is held as the typed text and becomes an amount only in `body`, so half-typed figures
  // can stand in the field.
  const [fee, setFee] = useState('0');
  const add = useSave({
    list: housesQuery,
    // An empty phone is sent as undefined rather than as an empty string.
    body: () => ({ name: name.trim(), kind, phone: phone || undefined, feePerTerm: amountIn(fee) }),
    add: wellbeing.createHostel,
    // The name was trimmed when the body was built, so a plain comparison suffices; nothing else
    // about the house is checked.
    isIt: (house, sent) => house.name === sent.name,
    touches: [['wellbeing']],
    done: 'House added.',
    failed: 'Not added',
    onDone: onClose,
  });
  const problems = fieldProblems(add.failure);
  return (
    <Sheet
      onClose={onClose}
      title="Add a boarding house"
      footer={<Button label="Add it" disabled={!name.trim()} busy={add.busy} onPress={add.run} />}
    >
      <Field
        label="Name"
        required
        placeholder="Abay House"
        maxLength={120}
        value={name}
        onChangeText={setName}
      />
      <Segmented options={KINDS} value={kind} onChange={setKind} />
      <Field
        label="Phone"
        hint="Optional."
        keyboardType="phone-pad"
        maxLength={30}
        value={phone}
        onChangeText={setPhone}
      />
      <Field
        label="Fee a term"
        problem={problems.feePerTerm}
        hint="In birr."
        figure="amount"
        value={fee}
        onChangeText={setFee}
      />
    </Sheet>
  );
}
