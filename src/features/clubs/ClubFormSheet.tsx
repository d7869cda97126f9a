/*
 * Edits a club's details in local state and saves them, either as a new club or as changes to the
 * one passed in. Whether club is given decides the starting values, the wording, which request is
 * available and which queries are refreshed. The fields hold text as typed; the request body is
 * built from them on saving, where blanks become null and figures are parsed. If saving fails, the
 * failure is split into problems shown beside the fields concerned.
 */
import { useState } from 'react';
import { operations, type ClubCategory } from '@/client/endpoints/operations';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { amountIn, readCount } from '@/ui/figure';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useSave } from '@/ui/useSave';
import { CATEGORIES, CLUBS, clubsQuery, touchedBy, type Club } from './club';

/** Starts a club, or changes one. */
export function ClubFormSheet({ club, onClose }: { club?: Club; onClose: () => void }) {
  // These starting values are read on the first render alone. If the club is refetched while the
  // sheet is open, what is being typed stays as it is.
  const [name, setName] = useState(club?.name ?? '');
  const [code, setCode] = useState(club?.code ?? '');
  const [category, setCategory] = useState<ClubCategory>(club?.category ?? 'OTHER');
  // Held as text so that it can be blank, which stands for no limit. A capacity of 30 starts as
  // "30", and null starts as an empty field.
  const [places, setPlaces] = useState(club?.capacity?.toString() ?? '');
  const [meetingSchedule, setSchedule] = useState(club?.meetingSchedule ?? '');
  const [meetingPlace, setPlace] = useState(club?.meetingPlace ?? '');
  // Also held as text, starting from "0" for a new club, so leaving the field untouched means no
  // fee.
  const [fee, setFee] = useState(club?.feePerTerm ?? '0');
  const [description, setDescription] = useState(club?.description ?? '');

  const save = useSave({
    list: clubsQuery(),
    id: club?.id,
    // Name and code are trimmed, as the footer button also tests them trimmed. An empty optional
    // text is sent as null, which lets a change clear an earlier value. Places follow the same
    // rule after trimming: "  " becomes null, while "30" goes through readCount.
    body: () => ({
      name: name.trim(),
      code: code.trim(),
      category,
      description: description || null,
      meetingSchedule: meetingSchedule || null,
      meetingPlace: meetingPlace || null,
      capacity: places.trim() ? readCount(places) : null,
      feePerTerm: amountIn(fee),
    }),
    add: operations.createClub,
    // Once a club is there its code stays, so a new one is never told as corrected.
    update: club && ((id, { code: _, ...changes }) => operations.updateClub(id, changes)),
    // Compares with the trimmed name that was sent, not with the field, so "Debate " typed here
    // still matches a club stored as "Debate".
    isIt: (started, sent) => started.name === sent.name,
    touches: club ? touchedBy(club.id) : [CLUBS],
    done: club ? 'Club updated' : 'Club started',
    failed: 'Not saved',
    onDone: onClose,
  });
  // Read again on every render from the latest failure. Code, places and fee have a place to show
  // their problem; the other fields have none.
  const problems = fieldProblems(save.failure);
  return (
    <Sheet
      onClose={onClose}
      title={club ? `Change ${club.name}` : 'Start a club'}
      footer={
        <Button
          label={club ? 'Save changes' : 'Start it'}
          disabled={!name.trim() || !code.trim()}
          busy={save.busy}
          onPress={save.run}
        />
      }
    >
      <Field
        label="Name"
        required
        placeholder="Debate society"
        maxLength={120}
        value={name}
        onChangeText={setName}
      />
      <Field
        label="Short code"
        required
        problem={problems.code}
        hint={club ? 'Fixed once set — a leaving certificate quotes it.' : 'How it appears on lists. DEBATE.'}
        letters="capital"
        maxLength={20}
        editable={!club}
        value={code}
        onChangeText={setCode}
      />
      <SelectField label="Kind" options={CATEGORIES} value={category} onChange={setCategory} />
      <Field
        label="Places"
        problem={problems.capacity}
        hint="Leave blank for no limit."
        figure="count"
        value={places}
        onChangeText={setPlaces}
      />
      <Field
        label="When it meets"
        hint="Optional."
        placeholder="Thursdays, after lessons"
        maxLength={200}
        value={meetingSchedule}
        onChangeText={setSchedule}
      />
      <Field
        label="Where"
        hint="Optional."
        placeholder="Room 12"
        maxLength={160}
        value={meetingPlace}
        onChangeText={setPlace}
      />
      <Field
        label="Fee a term"
        problem={problems.feePerTerm}
        hint="In birr. Zero where there is none."
        figure="amount"
        value={fee}
        onChangeText={setFee}
      />
      <Field
        label="What it is"
        hint="Optional."
        multiline
        maxLength={2000}
        value={description}
        onChangeText={setDescription}
      />
    </Sheet>
  );
}
