/*
 * Lists the messages of a booking and, where writing is allowed, puts a composer below them. The
 * composer keeps its text in a draft tied to the booking and saves it against the same booking
 * query that the list is read from. A sent message is recognised there by being one's own and
 * having the same words.
 */
import { StyleSheet, View } from 'react-native';
import { tutoring, type TutoringBooking, type TutoringMessage } from '@/client/endpoints/tutoring';
import { tutoringTeam } from '@/client/endpoints/tutoringTeam';
import { useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { LongList } from '@/ui/LongList';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { space } from '@/ui/tokens';
import { useDraft } from '@/ui/useDraft';
import { useSave } from '@/ui/useSave';
import { bookingQuery, type BookingDesk } from './useBookingDesk';
import { useTutoringDates } from './words';

/** Before the match is approved, and after it came to nothing, the two sides don't write to each other. */
const SILENT = ['REQUESTED', 'REJECTED', 'CANCELLED', 'DECLINED'];

type MessagesProps = { booking: TutoringBooking; desk: BookingDesk };

/** What the family, the tutor and the tutoring team write to each other. */
export function Messages({ booking, desk }: MessagesProps) {
  const t = useWebT('tutoring');
  const { moment } = useTutoringDates();
  const { side, status, messages, tutor, family } = booking;
  // The team may write in any status. For the other two, a closed booking loses the composer but
  // keeps the messages already there; if there are none, the empty row says that writing is
  // locked.
  const isClosed = side !== 'VORL' && SILENT.includes(status);
  // A message from a side that isn't listed here is shown under the family's name.
  const senders = { VORL: t('booking.vorl'), TUTOR: tutor.name, FAMILY: family.name };
  // The team's side is tested first, so its messages carry the shield even for the member who
  // wrote them.
  const iconOf = (message: TutoringMessage) =>
    message.side === 'VORL' ? 'shield' : message.mine ? 'person' : 'chat';
  return (
    <View style={styles.messages}>
      <Section title={t('booking.messages')}>
        <LongList items={messages}>
          {message => (
            <Row
              sentences
              icon={iconOf(message)}
              hue={message.side === 'VORL' ? 'teal' : message.mine ? 'slate' : 'sky'}
              title={message.body}
              detail={`${senders[message.side] ?? family.name} · ${moment(message.at)}`}
            />
          )}
        </LongList>
        {!messages.length && (
          <Row sentences title={t(isClosed ? 'booking.messagesLocked' : 'booking.noMessages')} />
        )}
      </Section>
      {!isClosed && <Composer booking={booking} desk={desk} />}
    </View>
  );
}

function Composer({ booking: { id, side, messages }, desk }: MessagesProps) {
  const t = useWebT('tutoring');
  // The bodies of one's own messages alone: the same words from the other side say nothing about
  // whether this draft has arrived.
  const own = messages.filter(({ mine }) => mine).map(({ body }) => body);
  const draft = useDraft(id, own);
  // What is sent is the trimmed text, and isIt compares with exactly that. Spaces alone give an
  // empty text, which keeps the button disabled.
  const text = draft.text.trim();
  // Picks both the query and the call, so that a message is looked for in the reading of the side
  // that sent it.
  const isTeam = side === 'VORL';
  const message = useSave({
    list: bookingQuery(id, isTeam),
    inSight: true,
    body: (written: string) => written,
    // The call is passed through the desk and not made on its own, as the move of a lesson is too.
    add: written => desk.take((isTeam ? tutoringTeam : tutoring).message(id, written)),
    isIt: ({ mine, body }, written) => mine && body === written,
    // Other words are another message.
    about: written => written,
    touches: desk.touches,
    failed: true,
    // Hands over the words that were sent and not draft.text, which may have been typed on while
    // the call was under way.
    onDone: (_, written) => draft.deliver(written),
  });
  // The draft learns of the sending before the save begins, so it knows of it by the time deliver
  // is called.
  const send = () => {
    draft.send();
    message.run(text);
  };
  return (
    <>
      <Field
        aria-label={t('booking.messagePlaceholder')}
        placeholder={t('booking.messagePlaceholder')}
        multiline
        maxLength={2000}
        value={draft.text}
        onChangeText={draft.type}
      />
      <Button
        variant="tinted"
        icon="send"
        label={t('booking.send')}
        disabled={!text}
        busy={message.busy}
        onPress={send}
      />
    </>
  );
}

const styles = StyleSheet.create({ messages: { gap: space.md } });
