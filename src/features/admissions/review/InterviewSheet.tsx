import { useState } from 'react';
import { admissions } from '@/client/endpoints/admissions';
import { Button } from '@/ui/Button';
import { DateTimeField } from '@/ui/DateTimeField';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';

/** Invites the family to the school. */
export function InterviewSheet({ id, onClose }: { id: string; onClose: () => void }) {
  const [interviewAt, setInterviewAt] = useState<string | null>(null);
  const [note, setNote] = useState('');
  const invite = useChange(
    (at: string) => admissions.scheduleInterview(id, { interviewAt: at, note: note.trim() || undefined }),
    {
      touches: [['admissions']],
      done: 'The family has been told when to come in.',
      failed: 'Not arranged',
      onDone: onClose,
    },
  );
  return (
    <Sheet
      onClose={onClose}
      title="Arrange an interview"
      footer={
        <Button
          label="Send the invitation"
          disabled={!interviewAt}
          busy={invite.busy}
          onPress={() => interviewAt && invite.run(interviewAt)}
        />
      }
    >
      <DateTimeField required label="When" value={interviewAt} onChange={setInterviewAt} />
      <Field
        label="Anything to add"
        placeholder="Please bring the original documents."
        multiline
        value={note}
        onChangeText={setNote}
      />
    </Sheet>
  );
}
