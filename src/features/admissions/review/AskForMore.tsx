/*
 * Asks the family in writing for whatever is missing. The typed text is trimmed into `message`,
 * which governs the button and is what `ask` sends for this application; the sheet closes when the
 * request is done.
 */
import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { admissions } from '@/client/endpoints/admissions';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { onceWritten, type AdmissionApplication } from './application';

type AskForMoreProps = { application: AdmissionApplication; onClose: () => void };

/** Sends the application back to the family, with what is missing. */
export function AskForMore({ application, onClose }: AskForMoreProps) {
  const [typed, setTyped] = useState('');
  // The length is judged after trimming: '  ok ' is five characters as typed but counts as 2, so
  // the button stays disabled.
  const message = typed.trim();
  const ask = useChange(
    (sent: Form<'requestInformation'>) => admissions.requestInformation<unknown>(application.id, sent),
    {
      touches: [['admissions']],
      // Goes by the status alone: the text of the message is not part of this check.
      lookUp: () => onceWritten(application, 'DOCUMENTS_REQUIRED'),
      done: 'The family has been asked, and can edit again.',
      failed: 'Not sent',
      onDone: onClose,
    },
  );
  return (
    <Sheet
      onClose={onClose}
      title="Ask the family for more"
      subtitle="This reopens the application so they can edit it and upload what you ask for."
      footer={
        <Button
          label="Send the request"
          disabled={message.length < 3}
          busy={ask.busy}
          onPress={() => ask.run({ message })}
        />
      }
    >
      <Field
        required
        label="What do you need?"
        atLeast={3}
        placeholder="Please upload a clearer copy of the birth certificate."
        multiline
        value={typed}
        onChangeText={setTyped}
      />
    </Sheet>
  );
}
