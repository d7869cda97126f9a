import { useQuery } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { useEffect, useRef, useState, type Dispatch, type SetStateAction } from 'react';
import { FlatList, StyleSheet, View, type TextInput } from 'react-native';
import { communication } from '@/client/endpoints/communication';
import { keyboardDismissMode } from '@/device/keyboard';
import { useWebT } from '@/i18n/web';
import { Banner } from '@/ui/Banner';
import type { Draft } from '@/ui/draft';
import { Reading } from '@/ui/Reading';
import { StateView } from '@/ui/StateView';
import { gutter, space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { chatIn } from './chat';
import { ChatComposer } from './ChatComposer';
import { Message } from './Message';
import { idOf, isOfGrade, type ClassChatMessage, type ClassChatRoom } from './room';

const EVERY_MS = 15_000;

interface RoomViewProps {
  /** As the list of rooms has it. */
  listed: ClassChatRoom;
  /** What is being written goes along into another room. What it answers stays in this one. */
  draft: Draft;
  onDraft: Dispatch<SetStateAction<Draft>>;
}

/** One room, with its newest message in sight. */
export function RoomView({ listed, draft, onDraft }: RoomViewProps) {
  const t = useWebT('portal.chat');
  const roomId = idOf(listed);
  const chat = useQuery({
    ...chatIn(roomId),
    refetchInterval: EVERY_MS,
    // What came since it was last open shows at once.
    staleTime: 0,
    // Under another page nobody reads it.
    enabled: useIsFocused(),
  });
  const room = chat.data?.room ?? listed;
  const [opened, setOpened] = useState<string | null>(null);
  const [answering, setAnswering] = useState<ClassChatMessage | null>(null);
  const input = useRef<TextInput>(null);
  const react = useChange(
    ({ messageId, emoji }: { messageId: string; emoji: string }) =>
      communication.reactInClassChat(roomId, messageId, emoji),
    {
      touches: [chatIn(roomId).queryKey],
      failed: true,
      about: ({ messageId, emoji }) => `${messageId} ${emoji}`,
    },
  );

  // The list stands on its head: it begins with the newest message, at the foot of the page, and stays there.
  const list = useRef<FlatList<ClassChatMessage>>(null);
  const newestFirst = [...(chat.data?.items ?? [])].reverse();
  const newest = newestFirst[0]?.id;
  useEffect(() => list.current?.scrollToOffset({ offset: 0, animated: false }), [newest]);

  return (
    <>
      <FlatList
        ref={list}
        inverted
        data={newestFirst}
        keyExtractor={message => message.id}
        renderItem={({ item, index }) => (
          <Message
            message={item}
            previous={newestFirst[index + 1]}
            isRoomOpen={room.isOpen}
            isOpened={item.id === opened}
            onOpen={isOpened => setOpened(isOpened ? item.id : null)}
            onReact={emoji => {
              setOpened(null);
              react.run({ messageId: item.id, emoji });
            }}
            onReply={() => {
              setOpened(null);
              setAnswering(item);
              input.current?.focus();
            }}
          />
        )}
        ListFooterComponent={
          <View style={styles.heading}>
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
            >
              {() => null}
            </Reading>
          </View>
        }
        initialNumToRender={20}
        // Clipped texts could not be selected on the phone.
        removeClippedSubviews={false}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode={keyboardDismissMode}
        style={{ flex: 1 }}
        contentContainerStyle={styles.messages}
      />
      {room.isOpen && (
        <ChatComposer
          ref={input}
          room={room}
          draft={draft}
          onDraft={onDraft}
          answering={answering}
          onAnswering={setAnswering}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  // A short conversation begins at the top of the page.
  messages: {
    flexGrow: 1,
    justifyContent: 'flex-end',
    paddingHorizontal: gutter,
    paddingVertical: space.md,
  },
  heading: { gap: space.md },
});
