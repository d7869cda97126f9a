import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { branches, type Branch } from '@/client/endpoints/branches';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { lastingHint } from '@/ui/lastingHint';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { useSave } from '@/ui/useSave';
import { missingOf, StillMissing } from '@/ui/StillMissing';
import { campusesQuery } from './campusesQuery';

const KINDS: { value: Branch['branchType']; label: string }[] = [
  { value: 'MAIN_CAMPUS', label: 'Main campus' },
  { value: 'HEADQUARTERS', label: 'Headquarters' },
  { value: 'SATELLITE_CAMPUS', label: 'Satellite campus' },
  { value: 'ANNEX', label: 'Annex' },
];
const MODELS: { value: NonNullable<Branch['operatingModel']>; label: string }[] = [
  { value: 'SEMI_AUTONOMOUS', label: 'Semi-autonomous' },
  { value: 'AUTONOMOUS', label: 'Autonomous' },
  { value: 'CENTRALIZED', label: 'Centralised' },
];

type CampusSheetProps = {
  /** The campus to change; without one a new one is opened. */
  editing?: Branch;
  onClose: () => void;
  onCloseCampus: () => void;
};

export function CampusSheet({ editing, onClose, onCloseCampus }: CampusSheetProps) {
  const [name, setName] = useState(editing?.name ?? '');
  const [code, setCode] = useState(editing?.code ?? '');
  const [branchType, setBranchType] = useState(editing?.branchType ?? 'MAIN_CAMPUS');
  // Where the school doesn't say how a campus is run, it stays as it is until somebody chooses.
  const [operatingModel, setOperatingModel] = useState(
    editing ? (editing.operatingModel ?? undefined) : 'SEMI_AUTONOMOUS',
  );
  const [city, setCity] = useState(editing?.city ?? '');
  const [seats, setSeats] = useState(String(editing?.capacity ?? ''));
  const [address, setAddress] = useState(editing?.address ?? '');
  const [phone, setPhone] = useState(editing?.phone ?? '');
  const [email, setEmail] = useState(editing?.email ?? '');
  const [isHeadquarters, setHeadquarters] = useState(editing?.isHeadquarters ?? false);

  const save = useSave({
    list: campusesQuery(true),
    id: editing?.id,
    body: (): Form<'createBranch'> => ({
      name: name.trim(),
      code: code.trim(),
      branchType,
      isHeadquarters,
      operatingModel,
      city: written(city, editing?.city),
      address: written(address, editing?.address),
      phone: written(phone),
      email: written(email),
      capacity: seats.trim() ? Number(seats) : undefined,
    }),
    add: branches.create<Branch>,
    update: branches.update<Branch>,
    isIt: (campus, sent) => campus.code === sent.code,
    touches: [['branches']],
    done: saved => `${saved.name} ${editing ? 'updated' : 'opened'}`,
    failed: 'Not saved',
    onDone: onClose,
  });

  const problems = fieldProblems(save.failure);
  return (
    <Sheet
      onClose={onClose}
      title={editing ? `Change ${editing.name}` : 'Open a campus'}
      footer={
        <>
          <StillMissing fields={missingOf({ Name: name, Code: code })} />
          <Button
            label={editing ? 'Save changes' : 'Open the campus'}
            disabled={name.trim().length < 2 || code.trim().length < 2}
            busy={save.busy}
            onPress={save.run}
          />
        </>
      }
    >
      <Field
        required
        label="Name"
        atLeast={2}
        placeholder="Bole Campus"
        maxLength={200}
        value={name}
        problem={problems.name}
        onChangeText={setName}
      />
      <Field
        required
        label="Code"
        atLeast={2}
        hint="Short, and typed on forms — MAIN, BD01."
        placeholder="BOLE"
        autoCapitalize="characters"
        maxLength={20}
        value={code}
        problem={problems.code}
        onChangeText={text => setCode(text.toUpperCase())}
      />
      <SelectField label="Kind" options={KINDS} value={branchType} onChange={setBranchType} />
      <SelectField
        label="How it is run"
        options={MODELS}
        value={operatingModel}
        onChange={setOperatingModel}
      />
      <Field label="City" maxLength={100} value={city} onChangeText={setCity} />
      <Field
        label="Seats"
        hint={lastingHint(seats, editing?.capacity) ?? 'How many students it can hold.'}
        keyboardType="number-pad"
        value={seats}
        problem={problems.capacity}
        onChangeText={setSeats}
      />
      <Field label="Address" maxLength={500} value={address} onChangeText={setAddress} />
      <Field
        label="Phone"
        hint={lastingHint(phone, editing?.phone)}
        keyboardType="phone-pad"
        value={phone}
        problem={problems.phone}
        onChangeText={setPhone}
      />
      <Field
        label="Email"
        hint={lastingHint(email, editing?.email)}
        keyboardType="email-address"
        autoCapitalize="none"
        value={email}
        problem={problems.email}
        onChangeText={setEmail}
      />
      <SwitchField
        title="This is the head office"
        detail="Only one campus can be. Turning it on here turns it off elsewhere."
        value={isHeadquarters}
        onChange={setHeadquarters}
      />
      {editing?.isActive && <Button variant="outline" label="Close this campus" onPress={onCloseCampus} />}
    </Sheet>
  );
}

/** What a field holds; emptied, it also empties the record that had something there. */
const written = (text: string, before?: string | null) => text.trim() || (before ? '' : undefined);
