/*
 * Invites the family to an interview at a chosen time, with an optional note. Before sending,
 * `invite` checks the application against `reading` for a time set in the meantime; its `lookUp`
 * compares the time on the application with the one sent.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { admissions } from '@/client/endpoints/admissions';
import { Button } from '@/ui/Button';
import { DateTimeField } from '@/ui/DateTimeField';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { stillAsRead } from '@/ui/stillAsRead';
import { useChange } from '@/ui/useChange';
import { onceWritten, type AdmissionApplication } from './application';

type InterviewSheetProps = {
  application: AdmissionApplication;
  reading: UseQueryResult<AdmissionApplication>;
  onClose: () => void;
};

/** Invites the family to the school. */
export function InterviewSheet({ application, reading, onClose }: InterviewSheetProps) {
  // Null until a time is chosen, which keeps the button disabled and is ruled out again before
  // `invite.run`.
  const [interviewAt, setInterviewAt] = useState<string | null>(null);
  const [note, setNote] = useState('');
  const invite = useChange(
    async (sent: Form<'scheduleInterview'>) => {
      const words = 'A colleague has invited them meanwhile. Press again to change the day.';
      // Has to be awaited ahead of the write: if it throws, `scheduleInterview` is not called.
      // Only the interview time is compared, not the rest of the application.
      await stillAsRead(reading, words, { of: now => now.interviewAt, own: sent.interviewAt });
      return admissions.scheduleInterview<unknown>(application.id, sent);
    },
    {
      touches: [['admissions']],
      lookUp: async sent => {
        const now = await onceWritten(application, 'INTERVIEW_SCHEDULED');
        // The status alone would also fit an earlier invitation, so the time must match too. Both
        // are compared as instants, not as text: 09:00Z and 12:00+03:00 on the same day are equal.
        return now && Date.parse(now.interviewAt ?? '') === Date.parse(sent.interviewAt) && now;
      },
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
          onPress={() => interviewAt && invite.run({ interviewAt, note: note.trim() || undefined })}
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
