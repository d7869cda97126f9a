/*
 * Runs the enrolment desk: search for a person, start a capture on a desk reader, and follow it
 * until the gates have answered. The chosen person leads to an enrolment id, that id selects the
 * status query, and the status card shows its data. Answers from starting and withdrawing are
 * written straight into that query's cache, and the query then asks again at intervals while
 * anything is outstanding. The capture switches live here because both the capture card and the
 * status card need them.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { attendance, type BiometricDevice } from '@/client/endpoints/attendance';
import { ask } from '@/device/question';
import { InSight } from '@/ui/InSight';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { SearchBar } from '@/ui/SearchBar';
import { SelectField } from '@/ui/SelectField';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useChosen } from '@/ui/useChosen';
import { useDebounced } from '@/ui/useDebounced';
import { CaptureCard, type Capture } from './CaptureCard';
import { EnrolmentCard } from './EnrolmentCard';
import { People, type DeskPerson } from './People';
import { readersQuery } from './readers';

/** Somebody on the readers: what was captured of them, and which gates know them. */
export interface DeskEnrolment {
  /**
   * Identifies the enrolment, not the person, and is what the status and withdrawal calls take.
   */
  id: string;
  person: { name: string };
  /** Their number on the readers. */
  pin: string;
  /** They were withdrawn. */
  revoked: boolean;
  /**
   * Counts, both zero until the reader has delivered something.
   */
  captured: { fingerprints: number; faces: number };
  /** The desk reader cannot start a capture by itself. */
  captureNeedsMenu: boolean;
  gates: {
    id: string;
    name: string;
    state: 'NOTHING_YET' | 'WAITING' | 'READY' | 'FAILED';
    /**
     * Shown by the status card only beside a gate that has FAILED.
     */
    returnCode: string | null;
  }[];
}

/**
 * The pause between two status requests while a capture is under way.
 */
const ASK_EVERY_MS = 3000;
/**
 * Counted after trimming, so a single letter with spaces around it sends no search.
 */
const SHORTEST_SEARCH = 2;
/**
 * Builds query keys under one prefix. With "desk" alone it gives the beginning of both the people
 * and the status keys, so touching that one key covers them both.
 */
const biometric = (...rest: string[]) => ['attendance', 'biometric', ...rest];

/**
 * Only an approved, active ZK_ADMS reader registered for enrolment may be offered; gate readers
 * and those still awaiting approval are dropped.
 */
const isDeskReader = ({ purpose, protocol, isActive, approvedAt }: BiometricDevice) =>
  purpose === 'ENROLMENT' && protocol === 'ZK_ADMS' && isActive && !!approvedAt;

/**
 * Decides whether polling goes on. One fingerprint with gates READY and WAITING is under way; with
 * READY and FAILED it is finished, because a refusal is an answer too. Once something is captured,
 * an empty gate list also counts as finished. A withdrawn enrolment is never under way.
 */
const isUnderWay = ({ revoked, captured, gates }: DeskEnrolment) =>
  !revoked &&
  (captured.fingerprints + captured.faces === 0 ||
    gates.some(({ state }) => state !== 'READY' && state !== 'FAILED'));

/** Where people have their finger or face taken, so that the gates know them. */
export function EnrolDeskScreen() {
  const cache = useQueryClient();
  const isFocused = useIsFocused();
  const [typed, setTyped] = useState('');
  // A copy of the row as it was picked. The fresh row from the current search takes its place when
  // there is one, and this copy keeps the person on screen after the search text has moved on.
  const [chosen, setChosen] = useState<DeskPerson>();
  const [capture, setCapture] = useState<Capture>({ fingerprint: true, face: true });
  /** The capture that was just started: how far it has come stands above the button, out of sight of a low phone. */
  const [started, setStarted] = useState<DeskEnrolment>();

  const readers = useQuery({
    ...readersQuery,
    // Filters only what this screen sees; the cached list stays whole for others that use the same
    // query.
    select: ({ items }) => items.filter(isDeskReader),
  });
  const [reader, chooseReader] = useChosen(readers.data);

  // Goes into the query key, so requests follow the debounced text and not each keystroke.
  const search = useDebounced(typed.trim());
  const people = useQuery({
    queryKey: biometric('desk', 'people', search),
    queryFn: () => attendance.biometricDeskPeople<{ items: DeskPerson[] }>(search),
    enabled: search.length >= SHORTEST_SEARCH,
  });
  // Whether the gates know them may have changed since they were chosen.
  const person = people.data?.items.find(({ id }) => id === chosen?.id) ?? chosen;
  // What can be withdrawn stands beside them, so it is never that of the person before.
  const trackedId = person?.enrolment?.id ?? chosen?.enrolment?.id ?? '';

  // Waits for an enrolment id, and stops while the screen is out of focus so that a desk left open
  // in the background does not keep asking.
  const status = useQuery({
    queryKey: biometric('desk', 'status', trackedId),
    queryFn: () => attendance.biometricDeskStatus<DeskEnrolment>(trackedId),
    enabled: !!trackedId && isFocused,
    // Gives false, meaning no polling, until the first status has arrived and again once nothing
    // is under way; otherwise it gives 3000.
    refetchInterval: ({ state }) => !!state.data && isUnderWay(state.data) && ASK_EVERY_MS,
  });
  // Stores an answer under the enrolment's own id, so the status card can show it without waiting
  // for another request. It relies on starting and withdrawing both returning a full enrolment.
  const keep = (enrolment: DeskEnrolment) =>
    cache.setQueryData(biometric('desk', 'status', enrolment.id), enrolment);

  // The status too: one that was asked for before must not take the place of what has come of this.
  const touches = [biometric('desk')];
  const start = useChange(
    (body: Form<'biometricDeskEnrolment'>) => attendance.biometricDeskEnrol<DeskEnrolment>(body),
    {
      touches,
      failed: 'Not started',
      // The status is cached under the very id that becomes the tracked one as soon as the chosen
      // person carries this enrolment.
      onDone: (enrolment, { studentId, staffId }) => {
        keep(enrolment);
        setStarted(enrolment);
        // Somebody else may have been chosen while the request ran, so the enrolment is attached
        // only if the ids still match. The request carries either studentId or staffId, and
        // whichever is there is compared.
        setChosen(now => (now && now.id === (studentId ?? staffId) ? { ...now, enrolment } : now));
      },
    },
  );
  const withdraw = useChange((id: string) => attendance.biometricDeskWithdraw<DeskEnrolment>(id), {
    touches,
    // Gives the enrolment itself when it is revoked, the same shape the withdrawal returns and
    // keep expects, and false when it still stands.
    lookUp: async id => {
      const now = await attendance.biometricDeskStatus<DeskEnrolment>(id);
      return now.revoked && now;
    },
    done: ['Withdrawn.', 'Their fingerprints and face are deleted, and every reader is told to forget them.'],
    failed: 'Nothing changed',
    onDone: keep,
  });
  // Takes the enrolment as it was when the button was pressed, so the question and the withdrawal
  // concern the same person even if the selection changes meanwhile.
  const askToWithdraw = async ({ id, person: { name }, pin }: DeskEnrolment) => {
    const isSure = await ask({
      title: 'Withdraw from the gate?',
      message: `${name} · ${pin}\nTheir fingerprints and face are deleted from this system and every reader is told to forget them. To enrol them again later, they come back to the desk.`,
      yes: 'Withdraw and delete',
      no: 'Keep them',
      destructive: true,
    });
    // Any answer but yes ends here with nothing sent.
    if (isSure) withdraw.run(id);
  };

  return (
    <Screen title="Fingerprint and face desk" shows={[readers, people, status]} gap="lg">
      <Text variant="subhead" tone="secondary">
        Enrol a pupil or a member of staff, so the gate knows them.
      </Text>
      <Reading
        of={readers}
        loading={2}
        failed="No desk reader yet"
        empty={{
          icon: 'fingerprint',
          title: 'No desk reader yet',
          detail:
            'The school owner registers a ZKTeco reader as “The registrar’s desk” under The gate → Readers, and approves it once it calls in.',
        }}
      >
        {desks => (
          <>
            {desks.length > 1 && (
              <SelectField
                label="Desk reader"
                options={desks.map(({ id, name, location }) => ({
                  value: id,
                  label: location ? `${name} (${location})` : name,
                }))}
                value={reader?.id}
                onChange={chooseReader}
              />
            )}
            {status.data && (
              <InSight when={started?.id === trackedId && started}>
                <EnrolmentCard
                  enrolment={status.data}
                  capture={capture}
                  isWithdrawing={withdraw.isBusyWith(status.data.id)}
                  onWithdraw={askToWithdraw}
                />
              </InSight>
            )}
            <SearchBar
              value={typed}
              onChangeText={setTyped}
              placeholder="A name, student or employee number"
            />
            {people.isEnabled && (
              <People
                of={people}
                chosen={person}
                onChoose={next => {
                  setChosen(next);
                  // Without this, choosing the same person again would leave the earlier start
                  // marked as the one to bring into sight.
                  setStarted(undefined);
                }}
              />
            )}
            {person && (
              <InSight when={person.id}>
                <CaptureCard
                  person={person}
                  readerName={reader?.name ?? 'the desk reader'}
                  capture={capture}
                  onCapture={setCapture}
                  busy={start.busy}
                  onStart={() =>
                    reader &&
                    start.run({
                      ...(person.type === 'STUDENT' ? { studentId: person.id } : { staffId: person.id }),
                      deviceId: reader.id,
                      capture: [
                        ...(capture.fingerprint ? (['FINGERPRINT'] as const) : []),
                        ...(capture.face ? (['FACE'] as const) : []),
                      ],
                    })
                  }
                />
              </InSight>
            )}
          </>
        )}
      </Reading>
    </Screen>
  );
}
