/*
 * Collects what the school knows of a new biometric reader and registers it through useSave. The
 * typed text lives in this sheet's own state, while protocol, purpose and kind come in as props
 * and go back through onChoices, so they outlast the sheet. Trimmed copies of the text decide
 * whether the button works and make up the body that is sent. Once a reader comes back, the sheet
 * closes and hands its key to onRegistered, unless a key was due and did not come.
 */
import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { attendance, type BiometricDevice } from '@/client/endpoints/attendance';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useSave } from '@/ui/useSave';
import { readersQuery } from './readers';

/** What stays chosen for the next reader. */
export type ReaderChoices = Required<Pick<Form<'biometricDevice'>, 'protocol' | 'purpose' | 'kind'>>;

const PROTOCOLS = [
  { value: 'ZK_ADMS', label: 'ZKTeco (fingerprint and face), by serial number' },
  { value: 'KEY_PUSH', label: 'Another make, posting scans with a key' },
] as const;
const PURPOSES = [
  { value: 'GATE', label: 'A gate, which marks attendance' },
  { value: 'ENROLMENT', label: 'The registrar’s desk, which enrols people' },
] as const;
const KINDS = [
  { value: 'FINGERPRINT', label: 'Fingerprint' },
  { value: 'FACE', label: 'Face' },
  { value: 'CARD', label: 'Card' },
] as const;

/** Its key comes with the first answer alone. */
type RegisteredReader = BiometricDevice & { key?: string };
/**
 * A key is due for KEY_PUSH alone, so a ZK_ADMS reader without one counts as complete. An empty
 * key is as good as none here.
 */
const isKeyLost = ({ protocol, key }: RegisteredReader) => protocol === 'KEY_PUSH' && !key;

type RegisterSheetProps = {
  choices: ReaderChoices;
  onChoices: (choices: ReaderChoices) => void;
  onClose: () => void;
  /** Given the reader's key, if the school issued one: it is to be shown now, and kept nowhere. */
  onRegistered: (key: string | undefined) => void;
};

export function RegisterSheet({ choices, onChoices, onClose, onRegistered }: RegisterSheetProps) {
  const { protocol, purpose, kind } = choices;
  const [typed, setTyped] = useState({ name: '', location: '', serial: '' });
  // The fields keep showing the text as typed, because trimming it there would swallow the space
  // between two words as it is typed. The checks and the body use these trimmed copies.
  const name = typed.name.trim();
  const location = typed.location.trim();
  const serial = typed.serial.trim();
  // Lengths are taken after trimming, so " A " counts as one letter and is too short. With
  // ZK_ADMS, the name "Gate" and the serial "123" keep the button off, and "1234" turns it on.
  // With KEY_PUSH the name alone decides.
  const isReady = name.length >= 2 && (protocol !== 'ZK_ADMS' || serial.length >= 4);

  const register = useSave({
    list: readersQuery,
    // Spreading an empty string adds nothing, so a blank location or serial is left out of the
    // body instead of being sent as ''.
    body: () => ({ name, ...(location && { location }), ...choices, ...(serial && { serial }) }),
    add: attendance.registerBiometricDevice,
    // The name sent is the trimmed one, so that is what a listed reader is compared with. The same
    // name under another protocol is no match.
    isIt: (reader, sent) => reader.name === sent.name && reader.protocol === sent.protocol,
    touches: [['attendance', 'biometric']],
    done: reader =>
      isKeyLost(reader)
        ? ['Registered, but its key was lost on the way', 'Take it out of service and register it afresh.']
        : undefined,
    failed: 'Not registered',
    // A ZK_ADMS reader without a key still reaches onRegistered, with undefined, so the parent
    // hears of it. After a lost key onRegistered is not called, and the message from done speaks
    // instead.
    onDone: (reader: RegisteredReader) => {
      onClose();
      if (!isKeyLost(reader)) onRegistered(reader.key);
    },
  });

  return (
    <Sheet
      onClose={onClose}
      // The key that comes is shown once.
      stays={register.busy}
      title="Register a reader"
      footer={<Button label="Register it" disabled={!isReady} busy={register.busy} onPress={register.run} />}
    >
      <Field
        label="What to call it"
        atLeast={2}
        required
        placeholder="Main gate"
        maxLength={120}
        value={typed.name}
        onChangeText={text => setTyped(now => ({ ...now, name: text }))}
      />
      <Field
        label="Where it is (optional)"
        placeholder="By the office window"
        maxLength={160}
        value={typed.location}
        onChangeText={text => setTyped(now => ({ ...now, location: text }))}
      />
      <SelectField
        label="What kind of reader"
        options={PROTOCOLS}
        value={protocol}
        onChange={value => onChoices({ ...choices, protocol: value })}
      />
      <SelectField
        label="What it is for"
        hint={
          purpose === 'GATE'
            ? 'People scan here on the way in, and it marks them present.'
            : 'The registrar takes fingerprints and faces here. A scan on it marks nobody present.'
        }
        options={PURPOSES}
        value={purpose}
        onChange={value => onChoices({ ...choices, purpose: value })}
      />
      {protocol === 'ZK_ADMS' && (
        <Field
          label="Serial number"
          atLeast={4}
          required
          hint="On the label on the back, and under Menu → System Info → Device Info."
          placeholder="CKPG201460123"
          autoCapitalize="characters"
          autoCorrect={false}
          maxLength={80}
          value={typed.serial}
          onChangeText={text => setTyped(now => ({ ...now, serial: text }))}
        />
      )}
      <SelectField
        label="What it reads"
        options={KINDS}
        value={kind}
        onChange={value => onChoices({ ...choices, kind: value })}
      />
    </Sheet>
  );
}
