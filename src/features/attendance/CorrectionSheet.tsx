/*
 * Lets somebody ask for a different mark for one pupil in a submitted register. A new mark and a
 * reason are collected in local state and sent as a request, which leaves the mark itself as it
 * is. The request is then looked for among the pending corrections. Success closes the sheet,
 * while a failure leaves it open with the input kept and any problem with the reason shown at its
 * field.
 */
import { fieldProblems } from '@/client/fieldProblems';
import { useState } from 'react';
import { attendance } from '@/client/endpoints/attendance';
import type { AttendanceStatus } from '@/domain/attendance';
import { REGISTER_MARKS, statusOf } from '@/features/attendance/marks';
import { correctionsQuery } from '@/features/attendance/queries';
import type { RosterEntry } from '@/features/attendance/register';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { Chip } from '@/ui/Chip';
import { Field } from '@/ui/Field';
import { Flow } from '@/ui/Flow';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useSave } from '@/ui/useSave';
import { humanise } from '@/ui/words';

type CorrectionSheetProps = { pupil: RosterEntry; onClose: () => void };

/** Asks for another mark in a register that was submitted. */
export function CorrectionSheet({ pupil, onClose }: CorrectionSheetProps) {
  const { t } = useI18n();
  // Undefined until a chip is pressed, so no mark is suggested and the send button stays disabled
  // until one is chosen deliberately.
  const [target, setTarget] = useState<AttendanceStatus>();
  const [reason, setReason] = useState('');

  const request = useSave({
    list: correctionsQuery('PENDING'),
    // The `!` makes it a precondition that the pupil already has a record in the register; the
    // sheet does not check it. The reason is trimmed here as it is for the button, so the text
    // that was counted is the text that is sent.
    body: (toStatus: AttendanceStatus) => ({ recordId: pupil.recordId!, toStatus, reason: reason.trim() }),
    add: attendance.requestCorrection,
    // The record inside a listed correction has no id in its type, so the pupil is recognised by
    // student number, together with the mark that was asked for.
    isIt: ({ record, toStatus }, sent) =>
      record.student.studentNumber === pupil.studentNumber && toStatus === sent.toStatus,
    about: sent => sent.recordId,
    touches: [['attendance', 'corrections']],
    done: [
      'Correction asked for',
      'The mark changes once somebody approves it. You will see it under Corrections.',
    ],
    failed: 'Not sent',
    onDone: onClose,
  });

  const recorded = statusOf(pupil.status);
  // A mark that `statusOf` knows gets its translated label, and another non-empty status is
  // written out by `humanise`. Without any status the value is falsy and the subtitle is left out.
  const recordedAs = recorded ? t(recorded.label) : pupil.status && humanise(pupil.status);
  const problems = fieldProblems(request.failure);
  // The pupil's present mark is filtered out of the chips, so a request cannot ask for what is
  // already recorded. Sending needs a chosen mark and five characters after trimming: " late "
  // counts as 4 and is not enough.
  return (
    <Sheet
      onClose={onClose}
      title={`Correct ${pupil.name}`}
      subtitle={recordedAs ? `Recorded as ${recordedAs.toLowerCase()}` : undefined}
      footer={
        <Button
          label="Ask for the correction"
          icon="send"
          busy={request.busy}
          disabled={!target || reason.trim().length < 5}
          onPress={() => target && request.run(target)}
        />
      }
    >
      <Text variant="headline">What should it be?</Text>
      <Flow>
        {REGISTER_MARKS.filter(({ value }) => value !== pupil.status).map(({ value, label }) => (
          <Chip key={value} label={t(label)} selected={value === target} onPress={() => setTarget(value)} />
        ))}
      </Flow>
      <Field
        label="Why"
        required
        problem={problems.reason}
        multiline
        maxLength={500}
        placeholder="For example: arrived after the register, has a note from home"
        hint="At least five letters. The person who approves it reads this."
        value={reason}
        onChangeText={setReason}
      />
    </Sheet>
  );
}
