import { useState } from 'react';
import type { SecurityAlert } from '@/client/endpoints/audit';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useTriage } from './useTriage';

type CloseAlertSheetProps = { alert: SecurityAlert; onClose: () => void };

export function CloseAlertSheet({ alert, onClose }: CloseAlertSheetProps) {
  const [typed, setTyped] = useState('');
  const triage = useTriage(alert.id, onClose);
  const note = typed.trim();
  return (
    <Sheet
      onClose={onClose}
      title="Close this alert"
      subtitle={alert.title}
      footer={
        <ButtonPair>
          <Button
            variant="outline"
            label="Nothing in it"
            disabled={triage.busy}
            onPress={() => triage.run({ status: 'DISMISSED', note: note || undefined })}
          />
          <Button
            label="Resolved"
            disabled={note.length < 3}
            busy={triage.busy}
            onPress={() => triage.run({ status: 'RESOLVED', note })}
          />
        </ButtonPair>
      }
    >
      <Text variant="footnote" tone="secondary">
        Closing an alert records what you found beside it. It changes nothing about the events themselves,
        which cannot be edited by anybody.
      </Text>
      <Field label="What did you find?" multiline value={typed} onChangeText={setTyped} />
    </Sheet>
  );
}
