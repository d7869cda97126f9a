/*
 * Draws one message of a conversation, with the date, the sender's name and the time where they
 * are due. It sees no more of the conversation than the neighbours on either side, from which
 * placeOf tells where a day opens and where a run of messages starts and ends. Those flags,
 * together with whose message it is, settle spacing, side, colours and corners.
 */
import { StyleSheet, View } from 'react-native';
import type { Locale } from '@/i18n/app';
import { shortDate } from '@/ui/dates';
import { nameOf } from '@/ui/names';
import { SentAt } from '@/ui/SentAt';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import { placeOf, type ThreadMessage } from './thread';
import { Ticks } from './Ticks';

type BubbleProps = {
  message: ThreadMessage;
  /**
   * Left out at the beginning of the conversation, as `next` is at its end.
   */
  previous?: ThreadMessage;
  next?: ThreadMessage;
  /**
   * Puts the bubble on the right in the accent colour. It also hides the name and allows the
   * ticks.
   */
  mine: boolean;
  /** More than two people take part, so that it has to be said who writes. */
  group: boolean;
  /**
   * Used for the date above the first message of a day.
   */
  locale: Locale;
};

export function Bubble({ message, previous, next, mine, group, locale }: BubbleProps) {
  const palette = usePalette();
  // The start of a run gets the wider gap and, in a group, the name of another sender. Its end
  // gets the flattened corner, the time and, for one's own message with a receipt, the ticks.
  const { opensDay, startsRun, endsRun } = placeOf(message, previous, next);
  return (
    <View style={{ paddingTop: startsRun ? space.md : 3 }}>
      {opensDay && (
        <Text variant="footnote" tone="secondary" style={styles.day}>
          {shortDate(message.createdAt, locale)}
        </Text>
      )}
      <View style={[styles.column, { alignSelf: mine ? 'flex-end' : 'flex-start' }]}>
        {group && !mine && startsRun && message.sender && (
          <Text variant="caption" tone="secondary" style={styles.beside}>
            {nameOf(message.sender)}
          </Text>
        )}
        <View
          style={[
            styles.bubble,
            mine
              ? { alignSelf: 'flex-end', backgroundColor: palette.accent }
              : { alignSelf: 'flex-start', backgroundColor: palette.surfaceMuted },
            endsRun && (mine ? { borderBottomRightRadius: 6 } : { borderBottomLeftRadius: 6 }),
          ]}
        >
          <Text selectable tone={mine ? 'onAccent' : 'label'}>
            {message.body}
          </Text>
        </View>
        {endsRun && (
          <View style={[styles.foot, mine && { justifyContent: 'flex-end' }]}>
            <Text variant="caption" tone="tertiary">
              <SentAt moment={message.createdAt} />
            </Text>
            {mine && message.receipt && <Ticks receipt={message.receipt} />}
          </View>
        )}
      </View>
    </View>
  );
}

/**
 * The two widths work together: the column takes at most 80% of the line, and the bubble's 100% is
 * measured against that column, not against the page.
 */
const styles = StyleSheet.create({
  day: { textAlign: 'center', paddingVertical: space.sm },
  column: { maxWidth: '80%' },
  beside: { marginLeft: space.md, marginBottom: 3 },
  bubble: {
    // In the browser a long address would stick out of the page.
    maxWidth: '100%',
    borderRadius: 20,
    borderCurve: 'continuous',
    paddingHorizontal: 14,
    paddingVertical: 9,
  },
  foot: { flexDirection: 'row', alignItems: 'center', gap: 4, marginTop: 3, marginHorizontal: space.xs },
});
