import { useState } from 'react';
import { admissions } from '@/client/endpoints/admissions';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import type { AdmissionApplication } from './application';

type AskForMoreProps = { application: AdmissionApplication; onClose: () => void };

/** Sends the application back to the family, with what is missing. */
export function AskForMore({ application, onClose }: AskForMoreProps) {
  const { id, status, timeline = [] } = application;
  const [typed, setTyped] = useState('');
  const message = typed.trim();
  const ask = useChange((words: string) => admissions.requestInformation(id, { message: words }), {
    touches: [['admissions']],
    lookUp: async () => {
      const now = await admissions.application<AdmissionApplication>(id);
      const isNew = status !== now.status || (now.timeline?.length ?? 0) > timeline.length;
      return now.status === 'DOCUMENTS_REQUIRED' && isNew ? now : undefined;
    },
    done: 'The family has been asked, and can edit again.',
    failed: 'Not sent',
    onDone: onClose,
  });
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
          onPress={() => ask.run(message)}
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
