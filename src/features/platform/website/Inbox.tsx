/*
 * Lists the messages of the contact form by status and opens one in a sheet, where a note can be
 * kept and the message settled. Opening reads the message again and marks it as read if it is new.
 * Notes are saved in the background: each waits in `unsaved` until its own save succeeds, so a
 * failed one reappears when the message is next opened. Status changes and notes go through the
 * same `inTurn`, which the sheet also receives.
 */
import { useQuery } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import type { Form } from '@/client/adapter';
import { siteAdmin, type MarketingMessage, type MessageStatus } from '@/client/endpoints/siteAdmin';
import { formatRelative } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import type { Tone } from '@/ui/tone';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { useTurns } from '@/ui/useTurns';
import { dotted } from '@/ui/words';
import { MessageSheet, topicLabel } from './MessageSheet';

/**
 * Label and colour for each status. The `Record` type makes the compiler ask for an entry here
 * when a status is added to `MessageStatus`.
 */
const STATUSES: Record<MessageStatus, { label: string; tone: Tone }> = {
  NEW: { label: 'New', tone: 'accent' },
  READ: { label: 'Read', tone: 'neutral' },
  ANSWERED: { label: 'Answered', tone: 'positive' },
  ARCHIVED: { label: 'Archived', tone: 'neutral' },
};

/**
 * The archived messages have a choice of their own because the empty value, the one shown at
 * first, leaves them out.
 */
const SHOWN = [
  { value: '', label: 'Everything not archived' },
  ...(['NEW', 'READ', 'ANSWERED', 'ARCHIVED'] as const).map(value => ({
    value,
    label: STATUSES[value].label,
  })),
] as const;

/**
 * The note stands beside the message because it may be an unsent text that differs from
 * `message.note`.
 */
type Opened = { message: MarketingMessage; note: string };
type SilentChange = { id: string; body: Form<'marketingMessageUpdate'> };

/** What visitors of the website have written in its contact form. */
export function Inbox() {
  const [status, setStatus] = useState<MessageStatus | ''>('');
  const messages = useQuery({
    queryKey: ['site-admin', 'messages', status],
    // The empty choice becomes undefined, so the request carries no status.
    queryFn: () => siteAdmin.messages(status || undefined),
  });
  /** Notes on their way: one that did not arrive is there again when its message is. */
  const unsaved = useRef(new Map<string, string>());
  // Shared by every update of a message, here and in the sheet, so that a note and a status change
  // sent close together do not overtake each other.
  const inTurn = useTurns();
  // Saves without holding up the page. The whole change, body included, identifies it, so marking
  // a message as read and saving its note count as two different changes.
  const change = useChange(({ id, body }: SilentChange) => inTurn(() => siteAdmin.updateMessage(id, body)), {
    touches: [['site-admin']],
    failed: 'Not saved',
    about: JSON.stringify,
    // Forgets the note only if it is still the one that was saved. If "a" arrives while "b" is
    // already waiting, "b" stays. A change of status alone has no `note` in its body and so leaves
    // a waiting note in place.
    onDone: (_, { id, body }) => {
      if (unsaved.current.get(id) === body.note) unsaved.current.delete(id);
    },
  });
  // Reads the message again when it is opened. The waiting note is taken before the request,
  // because its save may finish meanwhile and clear the map while the list that comes back still
  // has the older note.
  const reading = useSheet<Opened>(async ({ message: { id, status: shown } }) => {
    const unsent = unsaved.current.get(id);
    // A colleague may have read it since, and the rows here may be the new ones only.
    const all = await siteAdmin.messages(shown === 'ARCHIVED' ? shown : undefined);
    // Undefined if the message is no longer in the list, in which case nothing is marked as read
    // and undefined is returned.
    const message = all.find(other => other.id === id);
    if (message?.status === 'NEW') change.run({ id, body: { status: 'READ' } });
    // `??` and not `||`: an unsent empty note means that the text was deleted, and it must win
    // over the stored one.
    return message && { message, note: unsent ?? message.note ?? '' };
  });

  return (
    <>
      <SelectField label="Show" options={SHOWN} value={status} onChange={setStatus} />
      <Reading
        of={messages}
        empty={{
          icon: 'mail',
          title: 'No messages',
          detail: 'Messages from the contact form arrive here.',
        }}
      >
        {rows => (
          <Section>
            <LongList items={rows}>
              {message => (
                <Row
                  icon="mail"
                  hue={message.status === 'NEW' ? 'blue' : 'slate'}
                  title={dotted(message.name, message.schoolName)}
                  detail={[
                    topicLabel(message.topic),
                    formatRelative(message.createdAt),
                    message.message.slice(0, 80),
                  ].join(' · ')}
                  note={<Pill {...STATUSES[message.status]} />}
                  onPress={() => reading.open({ message, note: message.note ?? '' })}
                />
              )}
            </LongList>
          </Section>
        )}
      </Reading>
      {reading.show(({ message, note }, close) => (
        <MessageSheet
          message={message}
          initialNote={note}
          inTurn={inTurn}
          onNote={text => {
            // Stored before the change is run, so that the text is already there whether the save
            // succeeds or fails.
            unsaved.current.set(message.id, text);
            change.run({ id: message.id, body: { note: text } });
          }}
          onSettled={() => unsaved.current.delete(message.id)}
          onClose={close}
        />
      ))}
    </>
  );
}
