/*
 * Shows the messages from the website's contact form, filtered by status, with ways to call or
 * mail the sender and to mark a message. The chosen filter is part of the query, so changing it
 * reads another list. `Message` draws one entry and passes the wanted status up; the screen adds
 * the id and runs the one shared `handle`, after which the lists are read again.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { encodePart } from '@/client/encode';
import { cms, type ContactMessage } from '@/client/endpoints/cms';
import { telephone } from '@/device/safeLink';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { ChipPick } from '@/ui/Chip';
import { formatDateTime } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';
import type { Tone } from '@/ui/tone';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useOpenLink } from '@/ui/useOpenLink';
import { dotted, humanise, inOnePiece } from '@/ui/words';

/**
 * The values are the statuses the server is asked for, except the empty one of “All”, which the
 * query turns into `undefined`, so that no status is requested.
 */
const FILTERS = [
  { value: '', label: 'All' },
  { value: 'NEW', label: 'Unread' },
  { value: 'REPLIED', label: 'Replied' },
  { value: 'SPAM', label: 'Spam' },
];

/**
 * A status without an entry gives `undefined`, and the pill is then drawn without a tone of its
 * own.
 */
const TONES = new Map<string, Tone>([
  ['NEW', 'accent'],
  ['REPLIED', 'positive'],
  ['SPAM', 'critical'],
]);

/** What people have written to the school through its website. They are answered by telephone or mail, not here. */
export function WebsiteMessagesScreen() {
  const [filter, setFilter] = useState('');
  // The filter is the last part of the key, so the lists are cached apart. The change below names
  // the shorter `['cms', 'messages']`, which as a prefix covers them together: a message marked as
  // spam under “Unread” also concerns the list under “Spam”.
  const messages = useQuery({
    queryKey: ['cms', 'messages', filter],
    queryFn: () => cms.messages(filter || undefined),
  });
  // What the buttons offer follows from the list, so they wait until it has been read again.
  const handle = useChange(
    ({ id, status }: { id: string; status: 'REPLIED' | 'SPAM' }) => cms.handleMessage(id, { status }),
    { touches: [['cms', 'messages']], waits: true, done: 'Updated', failed: 'Not updated' },
  );
  return (
    <Screen title="Messages" shows={[messages]} gap="lg">
      <Text variant="footnote" tone="secondary">
        What people have sent through the contact form on the school website.
      </Text>
      <ChipPick options={FILTERS} value={filter} onChange={setFilter} />
      <Reading
        of={messages}
        tellsFailure
        empty={{
          icon: 'mail',
          title: 'Nothing here',
          detail: filter
            ? 'No messages with that status.'
            : 'Messages sent through the website contact form arrive here.',
        }}
      >
        {({ items }) => (
          <LongList items={items}>
            {message => (
              <Message
                message={message}
                isChanging={handle.busy}
                onHandle={status => handle.run({ id: message.id, status })}
              />
            )}
          </LongList>
        )}
      </Reading>
    </Screen>
  );
}

type MessageProps = {
  message: ContactMessage;
  /**
   * Comes from the one `handle` of the screen, so while one message is being changed the buttons
   * of the others are disabled, too.
   */
  isChanging: boolean;
  onHandle: (status: 'REPLIED' | 'SPAM') => void;
};

function Message({ message, isChanging, onHandle }: MessageProps) {
  const { subject, name, topic, createdAt, phone, email, status } = message;
  const openLink = useOpenLink();
  // Yields `false`, which React does not draw, when the message already has that status. A `NEW`
  // message thus offers both buttons, a `REPLIED` one just “Spam” and a `SPAM` one just “Mark
  // replied”. There is no way back to `NEW`, and the type of `to` rules it out.
  const mark = (to: 'REPLIED' | 'SPAM', label: string, variant: 'tinted' | 'outline') =>
    status !== to && (
      <Button compact variant={variant} label={label} disabled={isChanging} onPress={() => onHandle(to)} />
    );
  // The row of contact buttons is left out when there is neither telephone number nor address, so
  // it adds no empty gap to the card. The subject of the reply goes through `encodePart` because
  // in a `mailto:` link a bare `&`, as in “Fees & books”, would end the subject and start another
  // field.
  return (
    <View style={styles.place}>
      <Card style={styles.card}>
        <View style={styles.header}>
          <Text variant="headline" style={styles.subject}>
            {subject}
          </Text>
          <Pill tone={TONES.get(status)} label={humanise(status)} />
        </View>
        <Text variant="footnote" tone="secondary">
          {dotted(name, humanise(topic), inOnePiece(formatDateTime(createdAt)))}
        </Text>
        <Text selectable>{message.message}</Text>
        {(phone || email) && (
          <View style={styles.ways}>
            {phone && (
              <Button
                compact
                variant="plain"
                icon="phone"
                label={phone}
                onPress={() => openLink(telephone(phone), `Call ${name}`)}
              />
            )}
            {email && (
              <Button
                compact
                variant="plain"
                icon="mail"
                label="Email"
                onPress={() =>
                  openLink(`mailto:${email}?subject=${encodePart(`Re: ${subject}`)}`, 'Write an e-mail')
                }
              />
            )}
          </View>
        )}
        <ButtonPair>
          {mark('REPLIED', 'Mark replied', 'tinted')}
          {mark('SPAM', 'Spam', 'outline')}
        </ButtonPair>
      </Card>
    </View>
  );
}

/**
 * `place` carries the distance to the next card itself, since `LongList` is given no gap. `flex:
 * 1` on the subject lets a long one wrap beside the pill instead of pushing it out of the card.
 */
const styles = StyleSheet.create({
  place: { paddingBottom: space.md },
  card: { gap: space.sm },
  header: { flexDirection: 'row', alignItems: 'flex-start', gap: space.sm },
  subject: { flex: 1 },
  // The words of the first button stand below the message, not its invisible edge.
  ways: { flexDirection: 'row', flexWrap: 'wrap', marginLeft: -space.md },
});
