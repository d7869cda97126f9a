/*
 * Shows one message with ways to reply, a note for the team and two buttons that settle it. The
 * note is handed to `onNote` when its field loses focus and again on closing, if it has changed
 * since. Settling sends the new status together with an edited note, then tells the parent through
 * `onSettled` and closes.
 */
import { useState } from 'react';
import { siteAdmin, type MarketingMessage } from '@/client/endpoints/siteAdmin';
import { telephone } from '@/device/safeLink';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { formatDateTime } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useOpenLink } from '@/ui/useOpenLink';
import type { useTurns } from '@/ui/useTurns';
import { humanise } from '@/ui/words';
import { languageName } from '../languages';

const TOPICS = ['DEMO', 'PRICING', 'SUPPORT', 'PARTNERSHIP', 'OTHER'];

/**
 * A topic outside the list is shown just as it came, and not reworded.
 */
export const topicLabel = (topic: string) => (TOPICS.includes(topic) ? humanise(topic) : topic);

type MessageSheetProps = {
  message: MarketingMessage;
  initialNote: string;
  /**
   * The parent's own queue and not a new one, so that settling lines up behind a note that is
   * still being saved.
   */
  inTurn: ReturnType<typeof useTurns>;
  /** Keeps a note that somebody has finished writing. */
  onNote: (note: string) => void;
  /**
   * Called once the message is settled, before `onClose`, so that the parent can drop the note it
   * holds.
   */
  onSettled: () => void;
  onClose: () => void;
};

export function MessageSheet({
  message,
  initialNote,
  inTurn,
  onNote,
  onSettled,
  onClose,
}: MessageSheetProps) {
  const { id, name, schoolName, email, phone } = message;
  const openLink = useOpenLink();
  const [note, setNote] = useState(initialNote);
  // The text last handed over, which starts as the stored note and not as `initialNote`. An unsent
  // note that is back in the field therefore counts as changed and is sent again on blur or
  // closing.
  const [kept, setKept] = useState(message.note ?? '');
  // Does nothing if the text is the one last handed over, so leaving the field and then closing
  // the sheet saves a note once.
  const keepNote = () => {
    if (note === kept) return;
    setKept(note);
    onNote(note);
  };
  // The note is added only if it differs from the stored one. A missing note counts as empty: null
  // stored and "" in the field compare equal, and only the status is sent.
  const settle = useChange(
    (status: 'ANSWERED' | 'ARCHIVED') =>
      // A note that was only read here may be a colleague's by now.
      inTurn(() => siteAdmin.updateMessage(id, { status, ...(note !== (message.note ?? '') && { note }) })),
    {
      touches: [['site-admin']],
      done: (_, status) => (status === 'ANSWERED' ? 'Marked as answered' : 'Archived'),
      failed: 'Not saved',
      // Closes directly and not through `keepNote`, because an edited note has already travelled
      // with the status.
      onDone: () => {
        onSettled();
        onClose();
      },
    },
  );
  return (
    <Sheet
      onClose={() => {
        // Must come before `onClose`: the sheet can be closed while the field still has the focus,
        // and the text would not have been handed over yet.
        keepNote();
        onClose();
      }}
      // Closing keeps the note.
      holds={false}
      title={name}
      subtitle={[
        topicLabel(message.topic),
        formatDateTime(message.createdAt),
        languageName(message.locale, 'englishName'),
      ].join(' · ')}
      footer={
        <ButtonPair>
          <Button
            label="Mark answered"
            busy={settle.isBusyWith('ANSWERED')}
            disabled={settle.isBusyWith('ARCHIVED')}
            onPress={() => settle.run('ANSWERED')}
          />
          <Button
            variant="tinted"
            label="Archive"
            busy={settle.isBusyWith('ARCHIVED')}
            disabled={settle.isBusyWith('ANSWERED')}
            onPress={() => settle.run('ARCHIVED')}
          />
        </ButtonPair>
      }
    >
      <Card>
        <Text selectable>{message.message}</Text>
      </Card>
      {(schoolName || email || phone) && (
        <Section>
          {schoolName && <Row sentences icon="school" title={schoolName} />}
          {email && (
            <Row
              sentences
              icon="mail"
              title={email}
              onPress={() => openLink(`mailto:${email}`, 'Write an e-mail')}
            />
          )}
          {phone && <Row icon="phone" title={phone} onPress={() => openLink(telephone(phone), 'Call')} />}
        </Section>
      )}
      <Field
        label="Your note"
        hint="Only the platform team sees this."
        multiline
        maxLength={2000}
        value={note}
        onChangeText={setNote}
        onBlur={keepNote}
      />
    </Sheet>
  );
}
