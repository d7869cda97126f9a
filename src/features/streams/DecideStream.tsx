/*
 * Lets staff settle the stream of one pupil, starting from what the pupil asked for first. The
 * picks live in this sheet's own state and leave it as a single decision through `onDecide`;
 * sending it is up to the caller, who reports back through `pending`. The stream picked governs
 * the rest: it narrows the classes on offer, and a stream other than the first choice calls for a
 * written reason before the button works.
 */
import { useState } from 'react';
import type { StreamCohort, StreamDecision, StreamPreference } from '@/client/endpoints/streams';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { optionsOf } from '@/ui/lists';
import { Segmented } from '@/ui/Segmented';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';

type DecideStreamProps = {
  row: StreamPreference;
  options: StreamCohort['streams'];
  sections: StreamCohort['sections'];
  /** An assignment is under way. */
  pending: boolean;
  onClose: () => void;
  onDecide: (decision: StreamDecision) => void;
};

/** So many streams still fit beside each other. */
const FEW = 3;

/** Gives one pupil a stream, and a class if the school knows it already. */
export function DecideStream({ row, options, sections, pending, onClose, onDecide }: DecideStreamProps) {
  const { firstChoice, firstChoiceLabel, secondChoiceLabel, rationale, intendedField } = row;
  // Read on the first render alone, so a later change of `row` would not move the pick. A pupil
  // who has not chosen starts with an empty stream, which keeps the button disabled.
  const [stream, setStream] = useState(firstChoice ?? '');
  const [sectionId, setSectionId] = useState('');
  const [typed, setNote] = useState('');
  // Counted and sent without outer spaces, while the field keeps the text as typed. Three spaces
  // are therefore no reason.
  const note = typed.trim();

  // A class without a stream takes pupils of any stream. Before a stream is picked, those are the
  // only ones listed.
  const classesOf = (code: string) => sections.filter(section => !section.stream || section.stream === code);
  const chooseStream = (code: string) => {
    setStream(code);
    // The class picked earlier may belong to the old stream. Without this it would vanish from the
    // list but still be sent along with the new one.
    if (!classesOf(code).some(({ id }) => id === sectionId)) setSectionId('');
  };
  // A pupil with no first choice has nothing to be refused, so no reason is asked for whichever
  // stream they get.
  const isOther = !!firstChoice && !!stream && stream !== firstChoice;
  const choice = { options: options.map(({ code, label }) => ({ value: code, label })), value: stream };

  return (
    <Sheet
      onClose={onClose}
      title={row.studentName}
      subtitle={
        firstChoiceLabel
          ? `Asked for ${firstChoiceLabel}${secondChoiceLabel ? `, then ${secondChoiceLabel}` : ''}.`
          : 'Has not chosen.'
      }
      footer={
        <Button
          label="Assign"
          disabled={!stream || (isOther && note.length < 3)}
          busy={pending}
          onPress={() =>
            onDecide({ preferenceId: row.id, stream, ...(sectionId && { sectionId }), ...(note && { note }) })
          }
        />
      }
    >
      {rationale && <Banner title="What they said" detail={rationale} />}
      {intendedField && <Text variant="callout">{`Hoping to go into: ${intendedField}`}</Text>}
      {options.length > FEW ? (
        <SelectField required label="Stream" {...choice} onChange={chooseStream} />
      ) : (
        <Segmented {...choice} onChange={chooseStream} />
      )}
      <SelectField
        label="Class"
        hint="Leave it to decide the class later."
        options={[{ value: '', label: 'Not yet' }, ...optionsOf(classesOf(stream))]}
        value={sectionId}
        onChange={setSectionId}
      />
      {isOther && (
        <Field
          required
          label="Why not what they asked for"
          atLeast={3}
          hint="The pupil is shown this."
          multiline
          maxLength={1000}
          value={typed}
          onChangeText={setNote}
        />
      )}
    </Sheet>
  );
}
