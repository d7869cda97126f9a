/*
 * A form that adds a bank or wallet when given null and edits the given record otherwise. Each
 * field is local state seeded from the record on mount, and the body gathers them when a save asks
 * for it. Problems reported by a failed save are led back to the code and sender fields.
 */
import { useState } from 'react';
import { automationConsole } from '@/client/endpoints/automationConsole';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { SwitchRow } from '@/ui/SwitchRow';
import { useSave } from '@/ui/useSave';
import { banksQuery } from './banksQuery';
import type { BankRecord } from './template';

/** Adds a bank or wallet, or changes one. */
export function BankSheet({ bank, onClose }: { bank: BankRecord | null; onClose: () => void }) {
  const [code, setCode] = useState(bank?.code ?? '');
  const [name, setName] = useState(bank?.name ?? '');
  const [kind, setKind] = useState(bank?.kind ?? 'BANK');
  // Shown as one comma-separated text, which is split again below.
  const [senders, setSenders] = useState(bank?.senderIds.join(', ') ?? '');
  // The ?? matters: a stored false must stay false, and only a new record defaults to true.
  const [isActive, setActive] = useState(bank?.isActive ?? true);
  // Blank pieces are dropped, so "A, B,, " gives A and B, and an empty field gives an empty list.
  const senderIds = senders
    .split(',')
    .map(sender => sender.trim())
    .filter(Boolean);
  const save = useSave({
    list: banksQuery,
    id: bank?.id,
    body: () => ({ code, name, kind, senderIds, isActive }),
    // Adding uses the same endpoint as updating, with null in place of the id.
    add: body => automationConsole.saveInstitution(null, body),
    update: automationConsole.saveInstitution,
    // Recognises the added record by its code, since a new one has no id here yet. The body
    // carries the code as typed, so it is trimmed for the comparison: " CBE" sent still matches
    // "CBE".
    isIt: (added, sent) => added.code === sent.code.trim(),
    touches: [['platform', 'payment-automation']],
    done: 'Saved',
    failed: 'Not saved',
    onDone: onClose,
  });
  const problems = fieldProblems(save.failure);
  return (
    <Sheet
      onClose={onClose}
      title={bank?.name ?? 'Add a bank or wallet'}
      footer={
        <Button
          label="Save"
          disabled={code.length < 2 || name.trim().length < 2}
          busy={save.busy}
          onPress={save.run}
        />
      }
    >
      <Field
        label="Code"
        required
        problem={problems.code}
        hint="CBE, TELEBIRR…"
        letters="capital"
        value={code}
        onChangeText={setCode}
      />
      <Field
        label="Name"
        required
        maxLength={120}
        autoCapitalize="words"
        value={name}
        onChangeText={setName}
      />
      <SelectField
        label="Kind"
        value={kind}
        options={[
          { value: 'BANK', label: 'Bank' },
          { value: 'WALLET', label: 'Wallet' },
        ]}
        onChange={setKind}
      />
      <Field
        label="SMS sender ids"
        problem={problems.senderIds}
        hint="Exactly as the phone shows the sender, separated by commas."
        verbatim
        value={senders}
        onChangeText={setSenders}
      />
      <Section>
        <SwitchRow title="Available to schools" value={isActive} onChange={setActive} />
      </Section>
    </Sheet>
  );
}
