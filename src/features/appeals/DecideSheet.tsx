/*
 * Records a decision on one proposed correction: approve it, refuse it or ask for more. The sheet
 * holds the chosen decision and the note, and hands both to a single change that first checks the
 * note and then sends the review. A note that is too short and a request that fails both come back
 * as decide.error, shown at the top of the form. After success the sheet closes.
 */
import { useState } from 'react';
import { gradebook } from '@/client/endpoints/gradebook';
import { FormError } from '@/client/formError';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { FormProblem } from '@/ui/FormProblem';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { nameOf } from '@/ui/names';
import { standsIn } from '@/ui/schoolLists';
import { useChange } from '@/ui/useChange';
import type { MarkCorrection } from './MarkCorrectionCard';

const DECISIONS = [
  { value: 'APPROVED', label: 'Approve — change the mark' },
  { value: 'REJECTED', label: 'Refuse — leave it as it is' },
  { value: 'INFO_REQUESTED', label: 'Ask for more before deciding' },
] as const;

export function DecideSheet({ correction, onClose }: { correction: MarkCorrection; onClose: () => void }) {
  // Opens on approval, so pressing the button with only a note written approves the change.
  const [decision, setDecision] = useState<(typeof DECISIONS)[number]['value']>('APPROVED');
  const [note, setNote] = useState('');
  // For the lookup, a held correction counts as decided only if its status is the one sent and
  // differs from the one this sheet opened with. Refusing a PENDING correction and finding it
  // REJECTED is a match; asking again about one that was already INFO_REQUESTED never is, since
  // the status was the same beforehand.
  const decide = useChange(
    async (sent: { decision: typeof decision; note: string }) => {
      // The note arrives already trimmed by the button, so spaces do not count towards the ten.
      // Throwing here, ahead of the request, means that a short note is never sent.
      if (sent.note.length < 10) {
        throw new FormError('Say why, in at least ten characters — it is recorded either way.');
      }
      return gradebook.reviewCorrection(correction.id, sent);
    },
    {
      touches: [['gradebook']],
      lookUp: standsIn(
        gradebook.corrections<{ items: MarkCorrection[] }>,
        // Nothing tells whether a second question to the teacher has arrived.
        (held, sent) =>
          held.id === correction.id && held.status === sent.decision && correction.status !== sent.decision,
      ),
      done: 'Decision recorded',
      onDone: onClose,
    },
  );

  // A correction may fill in a mark that did not exist; the subtitle then reads "from nothing to
  // 15". The query is shown only where the correction has one, but the teacher's reason always is.
  const { score, fromScore, toScore, appeal, reason } = correction;
  const { student, assessment } = score;
  return (
    <Sheet
      onClose={onClose}
      title="Decide this correction"
      subtitle={`${nameOf(student)} · ${assessment.title}. Approving it changes the recorded mark from ${fromScore ?? 'nothing'} to ${toScore}.`}
      footer={
        <Button
          label="Record the decision"
          busy={decide.busy}
          onPress={() => decide.run({ decision, note: note.trim() })}
        />
      }
    >
      <FormProblem error={decide.error} />
      {appeal && <Banner icon="chat" title="The query" detail={`“${appeal.reason}”`} />}
      <Banner icon="teacher" title="The teacher found" detail={reason} />
      <SelectField label="Decision" options={DECISIONS} value={decision} onChange={setDecision} />
      <Field
        required
        label="Note"
        hint="Kept on the record beside the request."
        placeholder="Checked against the script; the second page was indeed unmarked."
        multiline
        maxLength={1000}
        value={note}
        onChangeText={setNote}
      />
    </Sheet>
  );
}
