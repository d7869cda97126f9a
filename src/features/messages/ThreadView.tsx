/*
 * Keeps one conversation fresh while its page is in focus, and shows it above a composer or a note
 * that it is closed. ThreadView owns the query and passes the fetched detail down to Conversation,
 * which does the drawing. Each successful fetch also makes the thread list and the unread count
 * stale, since fetching changes what they should show.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardOverlap } from '@/device/keyboard';
import { useI18n } from '@/i18n/app';
import { useSignedIn } from '@/shell/session';
import { Failed } from '@/ui/Failed';
import { MessageStream } from '@/ui/MessageStream';
import { nameOf } from '@/ui/names';
import { PageTitle } from '@/ui/PageTitle';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import { Bubble } from './Bubble';
import { Composer } from './Composer';
import { titleOf, type ThreadDetail } from './thread';
import { threadQuery, threadsQuery } from './threadQueries';

/** One conversation, with the newest message in sight and a place to answer. */
export function ThreadView({ id }: { id: string }) {
  const cache = useQueryClient();
  const ownId = useSignedIn().snapshot.user.id;
  // Polls every 15 seconds while focused. Losing focus stops the polling but keeps the data
  // already fetched; regaining it enables the query again, and with a stale time of zero that
  // fetches at once.
  const conversation = useQuery({
    ...threadQuery(id),
    refetchInterval: 15_000,
    // What came since it was last open shows at once.
    staleTime: 0,
    // Under another page nobody reads it.
    enabled: useIsFocused(),
  });
  const { data: detail, dataUpdatedAt, isFetchedAfterMount } = conversation;
  // The body never reads dataUpdatedAt, yet it must stay a dependency: it moves with each
  // successful fetch, even one that brings identical data. Data cached from an earlier visit does
  // not count until a fetch has finished after mounting.
  useEffect(() => {
    if (!isFetchedAfterMount) return;
    // The school counts a conversation as read once it has been fetched, whoever asked for it.
    void cache.invalidateQueries({ queryKey: threadsQuery.queryKey });
    // Keys match by prefix, element by element, so neither call touches ['messages', 'thread',
    // id]. The shorter ['messages'] would match this conversation too, and each fetch would then
    // set off the next.
    void cache.invalidateQueries({ queryKey: ['messages', 'unread'] });
  }, [cache, dataUpdatedAt, isFetchedAfterMount]);

  // Tests for data before errors, so a failed poll leaves the conversation on screen; the failure
  // view is only for a first fetch that brought nothing.
  if (!detail) {
    return (
      <Screen title="">
        {conversation.isError ? (
          <Failed error={conversation.error} retry={conversation.refetch} />
        ) : (
          <StateView loading />
        )}
      </Screen>
    );
  }
  // The key mounts a new Conversation for another id, so no local state beneath it carries over
  // from one thread to the next.
  return <Conversation key={id} id={id} detail={detail} ownId={ownId} />;
}

function Conversation({ id, detail, ownId }: { id: string; detail: ThreadDetail; ownId: string }) {
  const palette = usePalette();
  const { t, locale } = useI18n();
  const { bottom } = useSafeAreaInsets();
  const page = useRef<View>(null);
  // The overlap replaces the bottom inset and is not added to it: with an inset of 34, an overlap
  // of 300 gives a padding of 300, and an overlap of 0 gives 34.
  const keyboard = useKeyboardOverlap(page);
  const { thread, messages } = detail;
  // With no participants the title falls back to the subject. The reader is counted among them, so
  // two people make a plain exchange and a third makes it a group.
  const participants = detail.participants ?? [];

  return (
    <View
      ref={page}
      collapsable={false}
      style={{ flex: 1, backgroundColor: palette.canvas, paddingBottom: keyboard || bottom }}
    >
      <PageTitle title={titleOf({ subject: thread.subject, participants }, ownId)} />
      <MessageStream
        messages={messages}
        heading={
          <View style={styles.heading}>
            <Text variant="headline" accessibilityRole="header" style={styles.centred}>
              {thread.subject}
            </Text>
            {thread.aboutStudent && (
              <Text variant="footnote" tone="secondary" style={styles.centred}>
                {t('messages.about', { name: nameOf(thread.aboutStudent) })}
              </Text>
            )}
          </View>
        }
      >
        {(message, previous, next) => (
          <Bubble
            message={message}
            previous={previous}
            next={next}
            mine={message.senderId === ownId}
            group={participants.length > 2}
            locale={locale}
          />
        )}
      </MessageStream>
      {thread.isClosed ? (
        <Text variant="footnote" tone="secondary" style={[styles.centred, styles.closed]}>
          {t('messages.closed')}
        </Text>
      ) : (
        <Composer threadId={id} messages={messages} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { gap: 2, paddingTop: space.sm },
  centred: { textAlign: 'center' },
  closed: { padding: space.lg },
});
