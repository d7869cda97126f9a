/*
 * Collects a new route and its stops and creates them in one request. The fields and the list of
 * stops are kept as typed text, and body converts them when the route is saved. The order of the
 * rows matters, since it is the order in which the bus reaches the stops in the morning. A missing
 * name or code, or a wrong pick-up time, keeps the button disabled.
 */
import { fieldProblems } from '@/client/fieldProblems';
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { transport } from '@/client/endpoints/transport';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Field } from '@/ui/Field';
import { amountIn } from '@/ui/figure';
import { changedAt } from '@/ui/lists';
import { plural } from '@/ui/numbers';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useSave } from '@/ui/useSave';
import { missingOf, StillMissing } from '@/ui/StillMissing';
import { fleetQuery, routesQuery, TRANSPORT } from './route';
import { FIRST_STOP, hasWrongTime, nextStop, stopsToSend } from './stops';

/** Adds a route with its stops. */
export function NewRouteSheet({ onClose }: { onClose: () => void }) {
  const [name, setName] = useState('');
  const [code, setCode] = useState('');
  // Empty stands for "None yet", the first option of the vehicle field.
  const [vehicleId, setVehicleId] = useState('');
  // Stays text while it is typed; amountIn reads it when the body is built.
  const [fare, setFare] = useState('0');
  // "Remove last" appears only while there is more than one stop, so a row remains to type in.
  const [stops, setStops] = useState([FIRST_STOP]);
  // Until the fleet has loaded, or if it fails to, the field offers just "None yet". A route can
  // be added all the same, because the vehicle is optional.
  const fleet = useQuery(fleetQuery);
  // Changes one stop by its position. The update starts from the latest list, so two edits before
  // the next render do not undo each other.
  const edit = (place: number, change: Partial<typeof FIRST_STOP>) =>
    setStops(now => changedAt(now, place, change));
  // One wrong time among the stops is enough to disable the button and show the message under the
  // list.
  const isMistimed = stops.some(hasWrongTime);

  const add = useSave({
    list: routesQuery,
    // "None yet" goes out as undefined rather than as an empty id, and the rows pass through
    // stopsToSend instead of being sent as they stand.
    body: () => ({
      name,
      code,
      vehicleId: vehicleId || undefined,
      farePerTerm: amountIn(fare),
      stops: stopsToSend(stops),
    }),
    add: transport.createRoute,
    // Recognises the sent route by its code. The body carries the code as typed, so it is trimmed
    // before comparing: " R1 " matches a route listed as "R1".
    isIt: (route, sent) => route.code === sent.code.trim(),
    touches: [TRANSPORT],
    done: 'Route added',
    failed: 'Not added',
    onDone: onClose,
  });

  const problems = fieldProblems(add.failure);
  // The stop rows take their position as key. That works because rows are added and removed only
  // at the end; inserting or removing one in the middle would pass an input's focus and cursor to
  // a different stop.
  return (
    <Sheet
      onClose={onClose}
      title="New route"
      subtitle="Stops in the order the bus reaches them in the morning."
      footer={
        <>
          <StillMissing fields={missingOf({ Name: name, Code: code })} />
          <Button
            label="Add the route"
            disabled={!name.trim() || !code.trim() || isMistimed}
            busy={add.busy}
            onPress={add.run}
          />
        </>
      }
    >
      <Field
        label="Name"
        required
        placeholder="Bole – Megenagna"
        maxLength={120}
        value={name}
        onChangeText={setName}
      />
      <Field
        label="Code"
        required
        placeholder="R1"
        letters="capital"
        maxLength={20}
        value={code}
        onChangeText={setCode}
      />
      <SelectField
        label="Vehicle"
        options={[
          { value: '', label: 'None yet' },
          ...(fleet.data?.items ?? []).map(({ id, registration, seats }) => ({
            value: id,
            label: registration,
            detail: plural(seats, 'seat'),
          })),
        ]}
        value={vehicleId}
        onChange={setVehicleId}
      />
      <Field
        label="Fare per term (Birr)"
        problem={problems.farePerTerm}
        hint="0 if transport is included in the fees."
        figure="amount"
        selectTextOnFocus
        value={fare}
        onChangeText={setFare}
      />
      <Text variant="headline">Stops</Text>
      {stops.map((stop, place) => (
        <View key={place} style={styles.stop}>
          <View style={styles.name}>
            <Field
              label={`${place + 1}.`}
              placeholder="Stop name"
              maxLength={160}
              value={stop.name}
              onChangeText={text => edit(place, { name: text })}
            />
          </View>
          <View style={styles.time}>
            <Field
              label="Pick-up"
              placeholder="06:45"
              keyboardType="numbers-and-punctuation"
              maxLength={5}
              value={stop.pickupTime}
              onChangeText={text => edit(place, { pickupTime: text })}
            />
          </View>
        </View>
      ))}
      {isMistimed && (
        <Text variant="footnote" tone="critical">
          Write pick-up times as HH:MM, e.g. 06:45.
        </Text>
      )}
      <ButtonPair>
        <Button
          compact
          variant="plain"
          icon="plus"
          label="Another stop"
          onPress={() => setStops(now => [...now, nextStop(now)])}
        />
        {stops.length > 1 && (
          <Button
            compact
            variant="plain"
            label="Remove last"
            onPress={() => setStops(now => now.slice(0, -1))}
          />
        )}
      </ButtonPair>
    </Sheet>
  );
}

/**
 * The pick-up time has a fixed width of 96 and the name takes what is left of the row.
 */
const styles = StyleSheet.create({
  stop: { flexDirection: 'row', gap: space.md },
  name: { flex: 1 },
  time: { width: 96 },
});
