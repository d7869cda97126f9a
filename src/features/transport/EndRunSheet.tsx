/*
 * Ends a bus run, with an optional odometer reading and note. Unaccounted stands above the fields
 * and names children who are not marked off or absent, but it does not hold the button back.
 * Pressing the button hands the trimmed texts to the change, which waits for marks still being
 * sent before it ends the trip.
 */
import { fieldProblems } from '@/client/fieldProblems';
import { useState } from 'react';
import { transport } from '@/client/endpoints/transport';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { readCount } from '@/ui/figure';
import { plural } from '@/ui/numbers';
import { PersonRow } from '@/ui/PersonRow';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { unlistedLine, type Register } from './register';
import { TRANSPORT } from './route';
import { runQuery } from './run';
import type { Taps } from './taps';

type EndRunSheetProps = {
  id: string;
  /** Absent while nobody knows who rides this bus. */
  register?: Register;
  /**
   * Holds the calls of the marks made on this run; the change below waits for them.
   */
  taps: Taps;
  onClose: () => void;
  onEnded: () => void;
};

/** Closes a run's register; whoever may still be in the bus is named first. */
export function EndRunSheet({ id, register, taps, onClose, onEnded }: EndRunSheetProps) {
  const [odometer, setOdometer] = useState('');
  const [note, setNote] = useState('');
  const end = useChange(
    async (typed: { odometer: string; note: string }) => {
      // An empty field becomes undefined instead of an empty text. A typed "0" is still read,
      // because it is a non-empty string.
      const body = {
        endOdometerKm: typed.odometer ? readCount(typed.odometer) : undefined,
        incidentNote: typed.note || undefined,
      };
      // The school takes no mark for a run that has ended.
      await Promise.all(Object.values(taps).map(tap => tap?.call));
      // Reached only after the awaited calls have succeeded. If one rejects, Promise.all rejects
      // as well and the trip is not ended.
      return transport.endTrip(id, body);
    },
    {
      touches: [TRANSPORT],
      // Fetches the run anew and accepts it only if it is no longer in progress and bears the note
      // typed here; a null note matches an empty field. Otherwise the result is false.
      lookUp: async typed => {
        const run = await runQuery(id).queryFn();
        return run.status !== 'IN_PROGRESS' && (run.incidentNote ?? '') === typed.note && run;
      },
      done: 'Run ended',
      failed: 'Still running',
      // The sheet closes first, and then the caller hears that the run has ended.
      onDone: () => {
        onClose();
        onEnded();
      },
    },
  );
  const problems = fieldProblems(end.failure);
  return (
    <Sheet
      onClose={onClose}
      title="End the run"
      footer={
        <Button
          variant="destructive"
          label="End the run"
          busy={end.busy}
          onPress={() => end.run({ odometer: odometer.trim(), note: note.trim() })}
        />
      }
    >
      <Unaccounted register={register} />
      <Field
        label="Odometer (km)"
        problem={problems.endOdometerKm}
        hint="Optional."
        figure="count"
        value={odometer}
        onChangeText={setOdometer}
      />
      <Field
        label="Anything that happened"
        hint="Optional — a breakdown, a delay, a child unwell."
        multiline
        maxLength={2000}
        value={note}
        onChangeText={setNote}
      />
    </Sheet>
  );
}

function Unaccounted({ register }: { register?: Register }) {
  const detail = 'Check the bus is empty before ending the run.';
  // Not knowing the riders must not look like an empty bus, so a missing register gets its own
  // warning, while a count of zero below shows nothing.
  if (!register)
    return <Banner tone="critical" title="Nobody knows yet who rides this bus" detail={detail} />;
  const { open, unlisted, marks } = register;
  // With 2 open and 3 unlisted the title speaks of 5 children, but only the 2 can be listed by
  // name. An open child who already has a mark is shown as "Got on".
  const count = open.length + unlisted;
  if (!count) return null;
  return (
    <>
      <Banner
        tone="critical"
        title={`${plural(count, 'child', 'children')} not marked off or absent`}
        detail={unlisted ? `${unlistedLine(unlisted)} ${detail}` : detail}
      />
      {open.length > 0 && (
        <Section>
          {open.map(({ id, student, stop }) => (
            <PersonRow
              key={id}
              name={student.fullName}
              detail={stop.name}
              value={marks.has(student.id) ? 'Got on' : undefined}
            />
          ))}
        </Section>
      )}
    </>
  );
}
