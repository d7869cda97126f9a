/*
 * Asks what was found and closes an alert as either dismissed or resolved. Both buttons send
 * through the caller's triage object and pass onClose as onDone, so the sheet is closed by the
 * finished decision and not by the press.
 */
import { useState } from 'react';
import type { SecurityAlert } from '@/client/endpoints/audit';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import type { Triage } from './useTriage';

type CloseAlertSheetProps = { alert: SecurityAlert; triage: Triage; onClose: () => void };

export function CloseAlertSheet({ alert: { id, title }, triage, onClose }: CloseAlertSheetProps) {
  const [typed, setTyped] = useState('');
  // The length check and the note that is sent both use the trimmed text: " ok " counts as 2, so
  // Resolved stays disabled. Dismissing needs no note, and blank text goes as undefined.
  const note = typed.trim();
  return (
    <Sheet
      onClose={onClose}
      title="Close this alert"
      subtitle={title}
      footer={
        <ButtonPair>
          <Button
            variant="outline"
            label="Nothing in it"
            disabled={triage.busy}
            onPress={() => triage.run({ id, status: 'DISMISSED', note: note || undefined, onDone: onClose })}
          />
          <Button
            label="Resolved"
            disabled={note.length < 3}
            busy={triage.busy}
            onPress={() => triage.run({ id, status: 'RESOLVED', note, onDone: onClose })}
          />
        </ButtonPair>
      }
    >
      <Text variant="footnote" tone="secondary">
        Closing an alert records what you found beside it. It changes nothing about the events themselves,
        which cannot be edited by anybody.
      </Text>
      <Field label="What did you find?" atLeast={3} multiline value={typed} onChangeText={setTyped} />
    </Sheet>
  );
}
