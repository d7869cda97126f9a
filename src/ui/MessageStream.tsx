import { useEffect, useRef, type ReactElement } from 'react';
import { FlatList, StyleSheet } from 'react-native';
import { keyboardDismissMode } from '@/device/keyboard';
import { gutter, space } from '@/ui/tokens';

export type MessageStreamProps<Message> = {
  /** The oldest first. */
  messages: readonly Message[];
  /** Stands above the oldest. */
  heading: ReactElement;
  children: (message: Message, previous?: Message, next?: Message) => ReactElement;
};

/**
 * What was said, with the newest message in sight. The list stands on its head: its beginning is the newest message, at
 * the foot of the page. So it opens there at once, however long it is, and stays there when messages or the keyboard
 * come.
 */
export function MessageStream<Message extends { id: string }>({
  messages,
  heading,
  children: draw,
}: MessageStreamProps<Message>) {
  const list = useRef<FlatList<Message>>(null);
  const newestFirst = [...messages].reverse();
  const newest = newestFirst[0]?.id;
  useEffect(() => list.current?.scrollToOffset({ offset: 0, animated: false }), [newest]);
  return (
    <FlatList
      ref={list}
      inverted
      data={newestFirst}
      keyExtractor={({ id }) => id}
      renderItem={({ item, index }) => draw(item, newestFirst[index + 1], newestFirst[index - 1])}
      ListFooterComponent={heading}
      initialNumToRender={20}
      // Clipped texts could not be selected on the phone.
      removeClippedSubviews={false}
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode={keyboardDismissMode}
      style={{ flex: 1 }}
      contentContainerStyle={styles.messages}
    />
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
});
