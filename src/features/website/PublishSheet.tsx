/*
 * Asks for confirmation before a page is published, with an optional note on what changed. The
 * note is kept here and handed to `onPublish` as typed, empty if nothing was written; the
 * publishing itself, `busy` and closing the sheet are up to the caller.
 */
import { useState } from 'react';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';

type PublishSheetProps = { onClose: () => void; busy: boolean; onPublish: (note: string) => void };

export function PublishSheet({ onClose, busy, onPublish }: PublishSheetProps) {
  const [note, setNote] = useState('');
  return (
    <Sheet
      onClose={onClose}
      title="Publish this page"
      subtitle="The page becomes visible to anyone on the internet, and the current version is kept so you can put it back."
      footer={<Button label="Publish" busy={busy} onPress={() => onPublish(note)} />}
    >
      <Field
        label="What changed"
        hint="Optional — shown in the version history."
        placeholder="Updated the term dates"
        value={note}
        onChangeText={setNote}
      />
    </Sheet>
  );
}
