/*
 * Composes a behaviour note and sends it to one child or to a whole group. `useOneOrGroup`
 * supplies the chosen ids along with the picker and roster drawn in the form, while tone and text
 * are kept here. On pressing the button `body` gathers these into one shape, `add` picks the
 * single or the batch call, and `done` words the outcome by how many were written.
 */
import { useState } from 'react';
import { wellbeing } from '@/client/endpoints/wellbeing';
import { utcDate } from '@/device/clock';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Segmented } from '@/ui/Segmented';
import { Sheet } from '@/ui/Sheet';
import { useOneOrGroup } from '@/ui/useOneOrGroup';
import { useSave } from '@/ui/useSave';
import { notesQuery } from './behaviour';

const TONES = [
  { value: 'POSITIVE', label: 'Good to hear' },
  { value: 'CONCERN', label: 'A concern' },
  { value: 'NEUTRAL', label: 'For the record' },
] as const;

/** Writes to one child's family, or to those of a group. */
export function NoteSheet({ onClose }: { onClose: () => void }) {
  const { isGroup, studentIds, studentNumber, choice, roster } = useOneOrGroup();
  const [tone, setTone] = useState<(typeof TONES)[number]['value']>('POSITIVE');
  const [body, setBody] = useState('');

  const write = useSave({
    list: notesQuery,
    // The ids stay an array for one child as well as for a group, so the other callbacks read a
    // single shape. The text goes out as typed, untrimmed.
    body: () => ({ studentIds, tone, body, occurredOn: utcDate() }),
    // The single call takes `studentId` rather than a list, and its answer is replaced by a count
    // of 1 to match the batch answer. `ids[0]!` relies on the button being disabled while nobody
    // is chosen.
    add: async ({ studentIds: ids, ...note }) => {
      if (isGroup) return wellbeing.writeBehaviourNotes<{ written: number }>({ ...note, studentIds: ids });
      await wellbeing.writeBehaviourNote({ ...note, studentId: ids[0]! });
      return { written: 1 };
    },
    // Compares against the trimmed text because `sent.body` may carry spaces at its ends. The
    // child is checked only when there is a `studentNumber`; otherwise the text alone decides.
    isIt: (added, sent) =>
      added.body === sent.body.trim() && (!studentNumber || added.studentNumber === studentNumber),
    // A group that is put together anew has children in it who were emailed already.
    about: sent => (isGroup ? 'group' : sent.studentIds[0]!),
    touches: [['wellbeing']],
    // An answer without `written` falls back to the number of ids sent. A count of 1 gets the
    // singular wording, while 12 gives "12 notes written".
    done: (answer, sent) => {
      const written = 'written' in answer ? answer.written : sent.studentIds.length;
      return written === 1
        ? ['Written', 'The child and their parents have been emailed.']
        : [`${written} notes written`, 'Each child and their parents have been emailed.'];
    },
    failed: 'Not written',
    onDone: onClose,
  });
  // The button counts trimmed characters, so ten spaces count as none and keep it disabled.
  return (
    <Sheet
      onClose={onClose}
      title="Write a note"
      subtitle="Emailed to the child and their parents as soon as you write it, over your name. It cannot be edited afterwards — only withdrawn by the head, with a reason."
      footer={
        <Button
          label={studentIds.length > 1 ? `Write ${studentIds.length}` : 'Write it'}
          disabled={!studentIds.length || body.trim().length < 10}
          busy={write.busy}
          onPress={write.run}
        />
      }
    >
      {choice}
      <Segmented options={TONES} value={tone} onChange={setTone} />
      <Field
        label="What happened"
        atLeast={10}
        required
        hint="In your own words, as you would say it to the parent. At least a sentence."
        multiline
        maxLength={2000}
        value={body}
        onChangeText={setBody}
      />
      {roster}
    </Sheet>
  );
}
