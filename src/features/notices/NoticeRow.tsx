/*
 * Draws one notice as a row that can be pressed: a dot, the sender's initials, and three texts for
 * sender, title and body. Whether the notice was read decides the dot, the weight of sender and
 * title, the colour of the time and the spoken label together. The row keeps no state, so it
 * changes only when its notice, the language or the palette does.
 */
import { StyleSheet, View } from 'react-native';
import { useI18n } from '@/i18n/app';
import { Press } from '@/ui/Press';
import { SentAt } from '@/ui/SentAt';
import { Text, useLines } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import { Initials } from './Initials';
import { senderOf, titleIn, type Announcement } from './notice';
import { Urgency } from './Urgency';

type NoticeRowProps = { notice: Announcement; onPress: () => void };

export function NoticeRow({ notice, onPress }: NoticeRowProps) {
  const palette = usePalette();
  const { t, locale } = useI18n();
  const lines = useLines();
  // A missing readByMe means unread, as in the list's own filter.
  const isUnread = !notice.readByMe;
  // Falls back to the school office when no name is given, so the initials and the label have
  // something to show.
  const sender = senderOf(notice, t);
  const title = titleIn(locale, notice);
  // This is false for a read notice, which React Native skips in a list of styles.
  const weight = isUnread && styles.strong;
  return (
    <Press
      onPress={onPress}
      scaleTo={0.99}
      accessibilityLabel={`${isUnread ? `${t('notices.unread')}. ` : ''}${sender}. ${title}`}
      style={styles.row}
    >
      <View style={[styles.dot, isUnread && { backgroundColor: palette.accent }]} />
      <View style={styles.seal}>
        <Initials name={sender} size={40} />
      </View>
      <View
        style={[
          styles.body,
          { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: palette.separator },
        ]}
      >
        <View style={styles.line}>
          <Text variant="subhead" numberOfLines={lines(1)} style={[styles.grow, weight]}>
            {sender}
          </Text>
          {notice.publishedAt && (
            <Text variant="footnote" tone={isUnread ? 'accent' : 'tertiary'}>
              <SentAt moment={notice.publishedAt} />
            </Text>
          )}
        </View>
        <Text numberOfLines={lines(1)} style={weight}>
          <Urgency priority={notice.priority} />
          {title}
        </Text>
        <Text variant="subhead" tone="secondary" numberOfLines={2}>
          {notice.body.replace(/\s+/g, ' ').trim()}
        </Text>
      </View>
    </Press>
  );
}

/**
 * The dot keeps its size on read notices and only loses its colour, so the texts of read and
 * unread rows line up.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 10 },
  dot: { width: 8, height: 8, borderRadius: 4, marginTop: 28 },
  seal: { paddingTop: space.md },
  body: { flex: 1, gap: 2, paddingVertical: space.md },
  line: { flexDirection: 'row', alignItems: 'baseline', gap: 6 },
  grow: { flex: 1 },
  strong: { fontWeight: '600' },
});
