/*
 * Opens a new campus or changes an existing one with the same form; whether editing is given
 * decides the starting values, the wording and the id handed to the save. Fields are held as the
 * form needs them, seats as text for instance, and turned into the request only on saving. A
 * failed save is read back into problems shown beside the fields. Closing a campus isn't done
 * here: the button only tells the caller.
 */
import type { Form } from '@/client/adapter';
import { branches, type Branch } from '@/client/endpoints/branches';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { readCount } from '@/ui/figure';
import { lastingHint } from '@/ui/lastingHint';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { missingOf, StillMissing } from '@/ui/StillMissing';
import { SwitchField } from '@/ui/SwitchRow';
import { useForm } from '@/ui/useForm';
import { useSave } from '@/ui/useSave';
import { campusesQuery } from './campusesQuery';

const KINDS: { value: Branch['branchType']; label: string }[] = [
  { value: 'MAIN_CAMPUS', label: 'Main campus' },
  { value: 'HEADQUARTERS', label: 'Headquarters' },
  { value: 'SATELLITE_CAMPUS', label: 'Satellite campus' },
  { value: 'ANNEX', label: 'Annex' },
];
/**
 * Branch may carry no operating model, hence NonNullable. An existing campus without one begins
 * with nothing selected, while a new one begins as semi-autonomous.
 */
const MODELS: { value: NonNullable<Branch['operatingModel']>; label: string }[] = [
  { value: 'SEMI_AUTONOMOUS', label: 'Semi-autonomous' },
  { value: 'AUTONOMOUS', label: 'Autonomous' },
  { value: 'CENTRALIZED', label: 'Centralised' },
];

type CampusSheetProps = {
  /** The campus to change; without one a new one is opened. */
  editing?: Branch;
  onClose: () => void;
  /**
   * Called when "Close this campus" is pressed; what follows, including putting this sheet away,
   * is up to the caller.
   */
  onCloseCampus: () => void;
};

/** What the form begins with. */
const fieldsOf = (campus?: Branch) => ({
  name: campus?.name ?? '',
  code: campus?.code ?? '',
  branchType: campus?.branchType ?? 'MAIN_CAMPUS',
  // Where the school doesn't say how a campus is run, it stays as it is until somebody chooses.
  operatingModel: campus ? (campus.operatingModel ?? undefined) : 'SEMI_AUTONOMOUS',
  city: campus?.city ?? '',
  seats: String(campus?.capacity ?? ''),
  address: campus?.address ?? '',
  phone: campus?.phone ?? '',
  email: campus?.email ?? '',
  isHeadquarters: campus?.isHeadquarters ?? false,
});

export function CampusSheet({ editing, onClose, onCloseCampus }: CampusSheetProps) {
  // Every text field begins as a string. A capacity of 40 becomes "40" and a missing one becomes
  // an empty string, while 0 stays "0", because ?? replaces only null and undefined.
  const [form, change] = useForm(() => fieldsOf(editing));
  const save = useSave({
    list: campusesQuery(true),
    id: editing?.id,
    // Blank fields are treated in two ways. City and address pass their earlier value to written,
    // so clearing an existing city sends an empty string, while a city that was never filled in
    // sends undefined. Phone, email and seats send undefined when cleared, whatever was there
    // before; these are the fields given lastingHint. The written helper is a const declared below
    // the component, which works because the body is built only after the module has loaded.
    body: (): Form<'createBranch'> => ({
      name: form.name.trim(),
      code: form.code.trim(),
      branchType: form.branchType,
      isHeadquarters: form.isHeadquarters,
      operatingModel: form.operatingModel,
      city: written(form.city, editing?.city),
      address: written(form.address, editing?.address),
      phone: written(form.phone),
      email: written(form.email),
      capacity: form.seats.trim() ? readCount(form.seats) : undefined,
    }),
    add: branches.create<Branch>,
    update: branches.update<Branch>,
    // The code is compared as it was sent, already trimmed. The list asked for includes closed
    // campuses, so a match can be found among those as well.
    isIt: (campus, sent) => campus.code === sent.code,
    touches: [['branches']],
    // The name comes from the saved record, not from what is in the form.
    done: saved => `${saved.name} ${editing ? 'updated' : 'opened'}`,
    failed: 'Not saved',
    onDone: onClose,
  });

  // Problems go by the request's field names, not the form's, so the seats field below reads
  // problems.capacity.
  const problems = fieldProblems(save.failure);
  // Name and code each need two characters after trimming, so a single letter followed by a space
  // keeps the button disabled. The button for closing appears only for an existing campus that is
  // active, never for a new or closed one.
  return (
    <Sheet
      onClose={onClose}
      title={editing ? `Change ${editing.name}` : 'Open a campus'}
      footer={
        <>
          <StillMissing fields={missingOf({ Name: form.name, Code: form.code })} />
          <Button
            label={editing ? 'Save changes' : 'Open the campus'}
            disabled={form.name.trim().length < 2 || form.code.trim().length < 2}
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
        value={form.name}
        problem={problems.name}
        onChangeText={name => change({ name })}
      />
      <Field
        required
        label="Code"
        atLeast={2}
        hint="Short, and typed on forms — MAIN, BD01."
        placeholder="BOLE"
        letters="capital"
        maxLength={20}
        value={form.code}
        problem={problems.code}
        onChangeText={code => change({ code })}
      />
      <SelectField
        label="Kind"
        options={KINDS}
        value={form.branchType}
        onChange={branchType => change({ branchType })}
      />
      <SelectField
        label="How it is run"
        options={MODELS}
        value={form.operatingModel}
        onChange={operatingModel => change({ operatingModel })}
      />
      <Field label="City" maxLength={100} value={form.city} onChangeText={city => change({ city })} />
      <Field
        label="Seats"
        hint={lastingHint(form.seats, editing?.capacity) ?? 'How many students it can hold.'}
        figure="count"
        value={form.seats}
        problem={problems.capacity}
        onChangeText={seats => change({ seats })}
      />
      <Field
        label="Address"
        maxLength={500}
        value={form.address}
        onChangeText={address => change({ address })}
      />
      <Field
        label="Phone"
        hint={lastingHint(form.phone, editing?.phone)}
        keyboardType="phone-pad"
        value={form.phone}
        problem={problems.phone}
        onChangeText={phone => change({ phone })}
      />
      <Field
        label="Email"
        hint={lastingHint(form.email, editing?.email)}
        keyboardType="email-address"
        autoCapitalize="none"
        value={form.email}
        problem={problems.email}
        onChangeText={email => change({ email })}
      />
      <SwitchField
        title="This is the head office"
        detail="Only one campus can be. Turning it on here turns it off elsewhere."
        value={form.isHeadquarters}
        onChange={isHeadquarters => change({ isHeadquarters })}
      />
      {editing?.isActive && <Button variant="outline" label="Close this campus" onPress={onCloseCampus} />}
    </Sheet>
  );
}

/** What a field holds; emptied, it also empties the record that had something there. */
const written = (text: string, before?: string | null) => text.trim() || (before ? '' : undefined);
