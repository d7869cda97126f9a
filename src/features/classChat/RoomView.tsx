/*
 * Reads one room again and again while its page is in focus, and shows its messages with the
 * notices above them and the composer below. Reactions go out through a shared change helper that
 * can look in the conversation to tell whether one has arrived. Replies take another way: the id
 * of the answered message goes into the writing state, which the parent owns, and the composer
 * gets the message found under that id. The composer is there only while the room is open.
 */
import { useQuery } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { useRef, useState } from 'react';
import { View, type TextInput } from 'react-native';
import { communication } from '@/client/endpoints/communication';
import { useWebT } from '@/i18n/web';
import { Banner } from '@/ui/Banner';
import { MessageStream } from '@/ui/MessageStream';
import { Reading } from '@/ui/Reading';
import { standsIn } from '@/ui/schoolLists';
import { StateView } from '@/ui/StateView';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { chatQuery } from './chat';
import { ChatComposer } from './ChatComposer';
import { Message } from './Message';
import { idOf, isOfGrade, type ClassChatMessage, type ClassChatRoom } from './room';
import type { Writing } from './useWriting';

/**
 * Fifteen seconds between two reads of the open room, in milliseconds.
 */
const EVERY_MS = 15_000;

interface Reaction {
  messageId: string;
  emoji: string;
  /** False where it is taken back. */
  isWanted: boolean;
}

/**
 * Whether the reader has already reacted with this emoji; the count of others doesn't matter. It
 * serves both to decide what a press means and to check afterwards that it took effect.
 */
const hasOwn = ({ reactions }: ClassChatMessage, emoji: string) =>
  reactions.some(reaction => reaction.emoji === emoji && reaction.mine);

interface RoomViewProps {
  /** As the list of rooms has it. */
  listed: ClassChatRoom;
  /**
   * Owned by the parent, since this view is mounted anew for each room.
   */
  writing: Writing;
}

/** One room, with its newest message in sight. */
export function RoomView({ listed, writing }: RoomViewProps) {
  const t = useWebT('portal.chat');
  const roomId = idOf(listed);
  const chat = useQuery({
    ...chatQuery(roomId),
    refetchInterval: EVERY_MS,
    // What came since it was last open shows at once.
    staleTime: 0,
    // Under another page nobody reads it.
    enabled: useIsFocused(),
  });
  // Until the first read ends, the room from the list stands in, so the notices show at once. From
  // then on the room that came with the messages decides whether it is open.
  const { room, items: messages } = chat.data ?? { room: listed, items: [] };
  // One id for the whole stream, so opening a message closes the one that was open before.
  const [opened, setOpened] = useState<string | null>(null);
  const input = useRef<TextInput>(null);
  const react = useChange(
    ({ messageId, emoji }: Reaction) => communication.reactInClassChat(roomId, messageId, emoji),
    {
      touches: [chatQuery(roomId).queryKey],
      failed: true,
      // Names a change by message and emoji together, so 👍 and 🎉 on the same message are two
      // separate changes.
      about: ({ messageId, emoji }) => `${messageId} ${emoji}`,
      // The same again takes it back, so nobody sends it before they see it.
      waits: true,
      lookUp: standsIn(
        chatQuery(roomId),
        (message, { messageId, emoji, isWanted }) =>
          message.id === messageId && hasOwn(message, emoji) === isWanted,
      ),
    },
  );

  return (
    <>
      <MessageStream
        messages={messages}
        heading={
          <View style={{ gap: space.md }}>
            <Banner
              icon="eye"
              detail={t(isOfGrade(room) ? 'monitoredGrade' : 'monitored', { where: room.sectionName })}
            />
            {!room.isOpen && (
              <Banner tone="caution" icon="lock" detail={t('yearClosed', { year: room.academicYearLabel })} />
            )}
            <Reading
              of={chat}
              loading={<StateView loading />}
              empty={{ icon: 'chat', title: t('nothingSaid'), detail: t('nothingSaidBody') }}
            />
          </View>
        }
      >
        {(message, previous) => (
          <Message
            message={message}
            previous={previous}
            // The school doesn't know what was just sent by the id that stands in until the room is read again.
            canAnswer={room.isOpen && message.id !== message.createdAt}
            isOpened={message.id === opened}
            onOpen={isOpened => setOpened(isOpened ? message.id : null)}
            onReact={emoji => {
              setOpened(null);
              // The request itself carries only the message and the emoji. The wanted outcome, the
              // opposite of what is on screen now, is kept for the look-up: if 👍 is already the
              // reader's own, false is wanted, and the change counts as done once it is gone.
              react.run({ messageId: message.id, emoji, isWanted: !hasOwn(message, emoji) });
            }}
            onReply={() => {
              setOpened(null);
              // Only the id is remembered. In a room that doesn't hold this message the search
              // below finds nothing, and the composer gets no message to quote.
              writing.answer(message.id);
              input.current?.focus();
            }}
          />
        )}
      </MessageStream>
      {room.isOpen && (
        <ChatComposer
          ref={input}
          room={room}
          writing={writing}
          answering={messages.find(({ id }) => id === writing.answeredId)}
        />
      )}
    </>
  );
}
