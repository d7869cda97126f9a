/*
 * Shows components that depend on something asynchronous, using timers and hand-made results in
 * place of a server. Locking a term succeeds after a short wait, and renaming one is refused after
 * the same wait, so both outcomes of useChange can be seen. Sheets are opened with a value, and
 * useSheet hands that value and a close function to the callback that draws them. The readings are
 * plain objects spread from one another, each fixed in a single state.
 */
import { View } from 'react-native';
import { ApiError } from '@/client/http';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { FormProblem } from '@/ui/FormProblem';
import { PersonRow } from '@/ui/PersonRow';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { ShownOnce } from '@/ui/ShownOnce';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';

/**
 * Resolves after 900 ms, long enough for a busy button to be seen. It never rejects, so locking a
 * term cannot fail here.
 */
const soon = () => new Promise(resolve => setTimeout(resolve, 900));
/**
 * Waits first and then rejects on every call, so the sheet passes through its busy state before
 * the error appears.
 */
const refused = async () => {
  await soon();
  throw new ApiError(409, 'CONFLICT', 'This class is full.');
};
/**
 * Each term is also a React key and the argument by which the lock tells its cards apart, so the
 * names must stay distinct.
 */
const TERMS = ['First term', 'Second term', 'Third term'];
const PEOPLE = [
  { name: 'Bethlehem Tesfaye Woldemariam', detail: 'ST-2026-0012 · Grade 9 A' },
  { name: 'Gebrekidan Haileselassie Tewoldebrhan', detail: 'ST-2026-0013 · Grade 9 A' },
];

/** Readings, changes and the sheets that belong to them. */
export function Changes() {
  return (
    <>
      <SideBySide />
      <People />
      <Readings />
    </>
  );
}

/**
 * A single lock serves all three cards. Because run receives the term, isBusyWith(term) can mark
 * just the card that was pressed: locking "First term" leaves the buttons of the other two idle.
 */
function SideBySide() {
  const lock = useChange((_term: string) => soon(), {
    // Receives the result and the argument of the run, and returns the title and the detail of the
    // message as a pair.
    done: (_answer, term) => ['Term locked', `${term} can no longer be changed.`],
    failed: 'Could not lock the term',
  });
  const renaming = useSheet<string>();
  const newPassword = useSheet<string>();
  return (
    <Section plain title="Changes">
      {TERMS.map(term => (
        <Card key={term}>
          <Text variant="headline">{term}</Text>
          <ButtonPair>
            <Button
              variant="tinted"
              label="Lock marks"
              busy={lock.isBusyWith(term)}
              onPress={() => lock.run(term)}
            />
            <Button variant="outline" label="Change the title" onPress={() => renaming.open(term)} />
          </ButtonPair>
        </Card>
      ))}
      <Button
        variant="tinted"
        label="New password"
        onPress={() => newPassword.open(Math.random().toString(36).slice(2, 12))}
      />
      {renaming.show((term, close) => (
        <Renaming term={term} onClose={close} />
      ))}
      {newPassword.show((password, close) => (
        <ShownOnce
          title="New password"
          subtitle="Write it down now: nobody can look it up afterwards."
          secrets={[{ value: password }]}
          done="I have written it down"
          onClose={close}
        />
      ))}
    </Section>
  );
}

function Renaming({ term, onClose }: { term: string; onClose: () => void }) {
  // The sheet closes through onDone, but refused always throws, so pressing Save ends with the 409
  // error in rename.error, which FormProblem shows above the field.
  const rename = useChange(refused, { onDone: onClose });
  return (
    <Sheet
      title={`Rename ${term}`}
      onClose={onClose}
      footer={<Button label="Save" busy={rename.busy} onPress={rename.run} />}
    >
      <FormProblem error={rename.error} />
      <Field label="Name" defaultValue={term} />
    </Sheet>
  );
}

/**
 * Changes uses this constant above its definition, which works because its body runs at render,
 * after the module has been evaluated. The two lists may repeat the same keys, since React
 * compares keys within one array only.
 */
const People = () => (
  <Section title="People">
    {PEOPLE.map(person => (
      <PersonRow
        key={person.name}
        {...person}
        photoUrl={null}
        pill={<Pill label="Absent" tone="critical" />}
        onPress={() => {}}
      />
    ))}
    {PEOPLE.map(person => (
      <PersonRow
        key={person.name}
        {...person}
        photoUrl={null}
        action={<Button variant="tinted" label="Add" onPress={() => {}} />}
      />
    ))}
  </Section>
);

/**
 * The base for the other readings: spread first, then overridden. With TERMS or an empty list as
 * data, isFetching is still true, so those sections show an answer that is being read again.
 */
const reading = { data: undefined, error: null, isFetching: true, refetch: () => {} };
/**
 * Carries an error and no data. The last section adds TERMS to it, giving old data and a failure
 * at once.
 */
const offline = { ...reading, isFetching: false, error: new ApiError(0, 'NETWORK', 'offline') };
const empty = { icon: 'calendar', title: 'No terms yet', detail: 'A year has two to four.' } as const;

const Readings = () => (
  <View style={{ gap: 32 }}>
    <Section plain title="Reading">
      <Reading of={reading} />
    </Section>
    <Section title="Read">
      <Reading of={{ ...reading, data: TERMS }} empty={empty}>
        {terms => terms.map(term => <Row key={term} title={term} />)}
      </Reading>
    </Section>
    <Section title="Nothing there">
      <Reading of={{ ...reading, data: [] }} empty={empty} />
    </Section>
    <Section title="Failed">
      <Reading of={offline} failed="The terms could not be read" />
    </Section>
    <Section title="Failed when read again">
      <Reading of={{ ...offline, data: TERMS }} tellsFailure>
        {terms => terms.map(term => <Row key={term} title={term} />)}
      </Reading>
    </Section>
  </View>
);
