/*
 * Draws one message of a class conversation: the day and the author where they are due, the bubble
 * with any quote, then the time and the reactions. It holds no state of its own. Whether its
 * actions are open comes in from the parent, and a long press, a reaction or a reply only reports
 * back through callbacks, so the parent can keep a single message open. Whether the message can be
 * answered decides between a pressable bubble and a plain one, and whether the reaction chips
 * respond.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { tap } from '@/device/haptics';
import { placeOf } from '@/features/messages/thread';
import { useI18n } from '@/i18n/app';
import { useWebT } from '@/i18n/web';
import { shortDate } from '@/ui/dates';
import { Icon } from '@/ui/Icon';
import { Press } from '@/ui/Press';
import { SentAt } from '@/ui/SentAt';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';
import type { ClassChatMessage } from './room';

/**
 * What the actions offer. The chips below a message come from its own reactions instead, so an
 * emoji taken off this list would still show where somebody has used it.
 */
const REACTIONS = ['👍', '❤️', '😄', '🎉'];

interface MessageProps {
  message: ClassChatMessage;
  /**
   * The message just before this one in the stream, compared with it to place day headings and
   * author names. Where it is absent, placeOf gets undefined in its stead.
   */
  previous?: ClassChatMessage;
  /** And react to it. */
  canAnswer: boolean;
  /** What can be done with it shows below it. */
  isOpened: boolean;
  /**
   * Takes the state that is wanted, not a toggle: a short press passes false, which closes this
   * message and does nothing to one that is already closed.
   */
  onOpen: (isOpened: boolean) => void;
  /**
   * Reports only the emoji, from a chip as well as from the actions. Whether that adds the
   * reaction or takes it back is for the parent to decide.
   */
  onReact: (emoji: string) => void;
  onReply: () => void;
}

/**
 * Renames the author's id to the field that placeOf reads, so that the class chat can share the
 * grouping of the other message threads.
 */
const written = ({ authorUserId, createdAt }: ClassChatMessage) => ({ senderId: authorUserId, createdAt });

export function Message({ message, previous, canAnswer, isOpened, onOpen, onReact, onReply }: MessageProps) {
  const { locale } = useI18n();
  const palette = usePalette();
  const { isMine, authorName, createdAt, reactions } = message;
  // A new day puts the date above the message. A new run widens the gap above it and, for somebody
  // else's message, names the author; later messages of the same run go without the name.
  const { opensDay, startsRun } = placeOf(written(message), previous && written(previous));
  // Used twice below: once to push the column to its side of the page, once to line up the bubble,
  // the time and the actions within it. Without the second, a short bubble would not sit flush
  // with a wider row under it.
  const side = isMine ? 'flex-end' : 'flex-start';
  return (
    <View style={{ paddingTop: startsRun ? space.md : space.sm }}>
      {opensDay && (
        <Text variant="footnote" tone="secondary" style={styles.day}>
          {shortDate(createdAt, locale)}
        </Text>
      )}
      <View style={[styles.column, { alignSelf: side, alignItems: side }]}>
        {!isMine && startsRun && (
          <Text variant="caption" tone="secondary" style={styles.author}>
            {authorName}
          </Text>
        )}
        {canAnswer ? (
          <Pressable
            style={styles.inside}
            onPress={() => onOpen(false)}
            onLongPress={() => {
              // The haptic tap tells the finger that the long press has counted, before the
              // actions appear or go.
              tap();
              onOpen(!isOpened);
            }}
          >
            {/* On the phone a long press on a text that can be selected would only select it. */}
            <Bubble message={message} selectable={isOpened || undefined} />
          </Pressable>
        ) : (
          <Bubble message={message} selectable />
        )}
        <View style={styles.foot}>
          <Text variant="caption" tone="tertiary">
            <SentAt moment={createdAt} />
          </Text>
          {reactions.map(({ emoji, count, mine }) => (
            <Press
              key={emoji}
              disabled={!canAnswer}
              hitSlop={6}
              accessibilityState={{ selected: mine }}
              onPress={() => onReact(emoji)}
              style={[
                styles.chip,
                { backgroundColor: palette.surface, borderColor: mine ? palette.accent : palette.separator },
              ]}
            >
              <Text variant="footnote">{`${emoji} ${count}`}</Text>
            </Press>
          ))}
        </View>
        {isOpened && <Actions onReact={onReact} onReply={onReply} />}
      </View>
    </View>
  );
}

/**
 * The corner nearest the author's side is tightened, at the right for one's own messages and at
 * the left for others', which gives the bubble its direction. One's own are on the accent colour,
 * so text and quote line change tone with it. A quote is cut at two lines, while the body is shown
 * whole. An undefined selectable makes no demand either way, unlike false.
 */
function Bubble({ message, selectable }: { message: ClassChatMessage; selectable?: boolean }) {
  const palette = usePalette();
  const { isMine, replyTo, body } = message;
  const tone = isMine ? 'onAccent' : 'label';
  return (
    <View
      style={[
        styles.bubble,
        styles.inside,
        { backgroundColor: isMine ? palette.accent : palette.surfaceMuted },
        isMine ? { borderBottomRightRadius: 6 } : { borderBottomLeftRadius: 6 },
      ]}
    >
      {replyTo && (
        <View style={[styles.quote, { borderLeftColor: isMine ? palette.onAccent : palette.accent }]}>
          <Text variant="footnote" tone={tone} style={{ fontWeight: '600' }}>
            {replyTo.authorName}
          </Text>
          <Text variant="footnote" tone={tone} numberOfLines={2}>
            {replyTo.body}
          </Text>
        </View>
      )}
      <Text selectable={selectable} tone={tone}>
        {body}
      </Text>
    </View>
  );
}

/**
 * Closing after a choice is left to the callbacks: nothing here changes whether the message stays
 * open. The emoji buttons carry a spoken label, as the glyph alone doesn't say that it reacts.
 */
function Actions({ onReact, onReply }: Pick<MessageProps, 'onReact' | 'onReply'>) {
  const t = useWebT('portal.chat');
  const palette = usePalette();
  return (
    <View style={[styles.actions, { backgroundColor: palette.surface }]}>
      {REACTIONS.map(emoji => (
        <Press
          key={emoji}
          scaleTo={0.85}
          accessibilityLabel={t('reactWith', { emoji })}
          onPress={() => onReact(emoji)}
          style={styles.action}
        >
          <Text style={{ fontSize: 22, lineHeight: 28 }}>{emoji}</Text>
        </Press>
      ))}
      <Press onPress={onReply} style={styles.action}>
        <Icon name="chat" size={18} color={palette.accent} />
        <Text variant="subhead" tone="accent" style={{ fontWeight: '600' }}>
          {t('reply')}
        </Text>
      </Press>
    </View>
  );
}

const styles = StyleSheet.create({
  day: { textAlign: 'center', paddingVertical: space.sm },
  column: { maxWidth: '82%' },
  // In the browser a long address would stick out of the page.
  inside: { maxWidth: '100%' },
  author: { marginLeft: space.md, marginBottom: 3 },
  bubble: { borderRadius: 20, borderCurve: 'continuous', paddingHorizontal: 14, paddingVertical: 9, gap: 6 },
  quote: { borderLeftWidth: 2, paddingLeft: space.sm, opacity: 0.85 },
  foot: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 6,
    marginTop: 3,
    marginHorizontal: space.xs,
  },
  chip: { paddingHorizontal: 8, paddingVertical: 2, borderWidth: 1, borderRadius: radius.pill },
  actions: {
    flexDirection: 'row',
    marginTop: space.sm,
    paddingHorizontal: space.xs,
    borderRadius: radius.lg,
    borderCurve: 'continuous',
  },
  action: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    minWidth: 44,
    minHeight: 44,
    paddingHorizontal: space.sm,
  },
});
