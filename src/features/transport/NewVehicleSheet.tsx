/*
 * Collects the details of a vehicle and adds it to the fleet. The fields hold what was typed, and
 * body turns that into the request, leaving out the optional ones that are empty. Only the
 * registration has to be filled in before the button works; kind and seats start with usable
 * values.
 */
import { fieldProblems } from '@/client/fieldProblems';
import { useState } from 'react';
import { transport } from '@/client/endpoints/transport';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { readCount } from '@/ui/figure';
import { choicesOf } from '@/ui/lists';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useSave } from '@/ui/useSave';
import { fleetQuery, TRANSPORT, type Vehicle } from './route';

/**
 * With satisfies, a word that is no vehicle kind fails to compile. A kind missing from the list is
 * not reported, so a new one has to be added here by hand.
 */
const KINDS = choicesOf(['BUS', 'MINIBUS', 'VAN', 'CAR'] satisfies Vehicle['kind'][]);

export function NewVehicleSheet({ onClose }: { onClose: () => void }) {
  const [registration, setRegistration] = useState('');
  const [kind, setKind] = useState<Vehicle['kind']>('BUS');
  const [seats, setSeats] = useState('30');
  const [make, setMake] = useState('');
  // Null means that no date is given, also after the field has been cleared; body turns it into
  // undefined.
  const [insuranceExpiryOn, setInsuredTo] = useState<string | null>(null);

  const add = useSave({
    list: fleetQuery,
    // Seats fall back to 1 where readCount gives 0 or no number, while "30" goes out as 30. An
    // empty make becomes undefined, so no empty text is sent for it.
    body: () => ({
      registration,
      kind,
      seats: readCount(seats) || 1,
      make: make || undefined,
      insuranceExpiryOn: insuranceExpiryOn ?? undefined,
    }),
    add: transport.createVehicle,
    // Compares by registration, trimmed because the body carries it as typed: "3-A12345 " matches
    // a vehicle listed as "3-A12345".
    isIt: (vehicle, sent) => vehicle.registration === sent.registration.trim(),
    touches: [TRANSPORT],
    done: 'Vehicle added',
    failed: 'Not added',
    onDone: onClose,
  });
  const problems = fieldProblems(add.failure);
  return (
    <Sheet
      onClose={onClose}
      title="New vehicle"
      footer={
        <Button label="Add the vehicle" disabled={!registration.trim()} busy={add.busy} onPress={add.run} />
      }
    >
      <Field
        label="Registration"
        required
        problem={problems.registration}
        placeholder="3-A12345"
        letters="capital"
        maxLength={30}
        value={registration}
        onChangeText={setRegistration}
      />
      <SelectField label="Kind" options={KINDS} value={kind} onChange={setKind} />
      <Field
        label="Seats"
        problem={problems.seats}
        figure="count"
        selectTextOnFocus
        value={seats}
        onChangeText={setSeats}
      />
      <Field
        label="Make"
        hint="Optional."
        placeholder="Isuzu"
        maxLength={60}
        value={make}
        onChangeText={setMake}
      />
      <DateField
        label="Insurance runs out"
        hint="So the school is warned before it lapses."
        clearable
        value={insuranceExpiryOn}
        onChange={setInsuredTo}
      />
    </Sheet>
  );
}
