/*
 * Draws one conversation as a pressable row: an unread dot, an avatar, and a body with title,
 * time, subject and the start of the last message. The title comes from titleOf and also feeds the
 * avatar, so both stand for the same people. Ticks appear only beside a preview whose message is
 * the reader's own.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { useI18n } from '@/i18n/app';
import { Avatar } from '@/ui/Avatar';
import { nameOf } from '@/ui/names';
import { SentAt } from '@/ui/SentAt';
import { tapped } from '@/ui/tapped';
import { Text, useLines } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import { titleOf, type ThreadSummary } from './thread';
import { Ticks } from './Ticks';

type ThreadRowProps = {
  thread: ThreadSummary;
  /**
   * Lets titleOf leave the reader's own name out of the title.
   */
  ownId: string;
  onPress: () => void;
};

export function ThreadRow({ thread, ownId, onPress }: ThreadRowProps) {
  const palette = usePalette();
  const { t } = useI18n();
  const lines = useLines();
  const title = titleOf(thread, ownId);
  // A thread that does not say whether it is unread counts as read.
  const { subject, aboutStudent, isUnread = false, lastMessagePreview } = thread;
  return (
    <Pressable
      accessibilityRole="button"
      onPress={tapped(onPress)}
      // A scroll that starts on a row must not flash it.
      unstable_pressDelay={40}
      style={({ pressed }) => [styles.row, pressed && { backgroundColor: palette.fill }]}
    >
      <View
        style={[styles.dot, isUnread && { backgroundColor: palette.accent }]}
        {...(isUnread && { role: 'img', 'aria-label': t('notices.unread') })}
      />
      <View style={styles.avatar}>
        <Avatar name={title} />
      </View>
      <View
        style={[
          styles.body,
          { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: palette.separator },
        ]}
      >
        <View style={styles.line}>
          <Text variant="headline" numberOfLines={lines(1)} style={styles.grow}>
            {title}
          </Text>
          <Text variant="footnote" tone="secondary">
            <SentAt moment={thread.lastMessageAt} />
          </Text>
        </View>
        <Text variant="subhead" numberOfLines={lines(1)} style={isUnread && styles.strong}>
          {subject}
          {aboutStudent && ` · ${t('messages.about', { name: nameOf(aboutStudent) })}`}
        </Text>
        {!!lastMessagePreview && (
          <View style={styles.line}>
            {thread.lastMessageMine && (
              <View style={styles.ticks}>
                <Ticks receipt={thread.lastMessageRead ? 'READ' : 'SENT'} />
              </View>
            )}
            <Text variant="subhead" tone="secondary" numberOfLines={2} style={styles.grow}>
              {lastMessagePreview}
            </Text>
          </View>
        )}
      </View>
    </Pressable>
  );
}

/**
 * The dot keeps its place even when it has no colour, so titles line up between read and unread
 * rows: 10 of padding, 10 of dot and 10 of gap start the avatar 30 from the left edge. The
 * separator belongs to the body and not to the row, which is why it begins to the right of the
 * avatar.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 10, paddingLeft: 10 },
  dot: { width: 10, height: 10, borderRadius: 5, marginTop: 29 },
  avatar: { paddingTop: space.md },
  body: { flex: 1, gap: 2, paddingVertical: space.md, paddingRight: 14 },
  line: { flexDirection: 'row', gap: 6 },
  grow: { flex: 1 },
  ticks: { marginTop: 4 },
  strong: { fontWeight: '600' },
});
