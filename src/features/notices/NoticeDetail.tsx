/*
 * Shows one notice in full, with its sender and audience, and asks for a confirmation where the
 * notice requires one. NoticeDetail fetches the answer and marks the notice as read, Sender draws
 * the block under the title, and Acknowledgement sends the confirmation. Whether it was given is
 * read from the fetched answer and not kept in local state.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { communication } from '@/client/endpoints/app';
import { errorText } from '@/client/errorText';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { SentAt } from '@/ui/SentAt';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { humanise } from '@/ui/words';
import { Initials } from './Initials';
import { audienceOf, markRead, postOf, senderOf, titleIn, type Announcement } from './notice';
import { Urgency } from './Urgency';

interface Answer {
  announcement: Announcement;
  /**
   * A missing or null read and a missing acknowledgedAt all count as not yet confirmed.
   */
  read?: { acknowledgedAt?: string | null } | null;
}

export function NoticeDetail({ id }: { id: string }) {
  const { locale } = useI18n();
  // Acknowledgement names this same key in its touches, so the two must change together.
  const notice = useQuery({
    queryKey: ['notice', id],
    queryFn: () => communication.announcement<Answer>(id),
  });
  const cache = useQueryClient();
  // Runs on opening and again for another id, without waiting for the notice to load. The void
  // matters: React would take a value returned from an effect for its cleanup function.
  useEffect(() => void markRead(cache, id), [cache, id]);

  return (
    <Screen title="" gap="xl">
      <Reading of={notice} loading={<StateView loading />}>
        {({ announcement, read }) => (
          <>
            <View style={{ gap: space.xs }}>
              <Text variant="title2" accessibilityRole="header">
                {titleIn(locale, announcement)}
              </Text>
              <Text variant="footnote" tone="tertiary">
                <Urgency priority={announcement.priority} />
                {humanise(announcement.category)}
              </Text>
            </View>
            <Sender notice={announcement} />
            <Text selectable style={{ lineHeight: 28 }}>
              {announcement.body}
            </Text>
            {announcement.requiresAcknowledgement && (
              <Acknowledgement id={id} given={Boolean(read?.acknowledgedAt)} />
            )}
          </>
        )}
      </Reading>
    </Screen>
  );
}

/**
 * Draws the seal, name, time, post and audience of a notice. The seal takes the last two words of
 * the sender's name, so "Office of Student Affairs" gives "SA". The time falls back to the
 * creation date when the publishing date is missing or empty, and the line for the post is left
 * out when there is none.
 */
function Sender({ notice }: { notice: Announcement }) {
  const palette = usePalette();
  const { t } = useI18n();
  const sender = senderOf(notice, t);
  const post = postOf(notice, t);
  return (
    <View style={[styles.sender, { borderBottomColor: palette.separator }]}>
      <Initials name={sender} size={44} />
      <View style={{ flex: 1, gap: 2 }}>
        <View style={styles.line}>
          <Text numberOfLines={2} style={{ flex: 1, fontWeight: '600' }}>
            {sender}
          </Text>
          <Text variant="footnote" tone="tertiary">
            <SentAt moment={notice.publishedAt || notice.createdAt} />
          </Text>
        </View>
        {post && (
          <Text variant="footnote" tone="tertiary">
            {post}
          </Text>
        )}
        <Text variant="footnote" tone="secondary">
          {audienceOf(notice, t)}
        </Text>
      </View>
    </View>
  );
}

/** Asks the reader to confirm that they have read the notice. */
function Acknowledgement({ id, given }: { id: string; given: boolean }) {
  const palette = usePalette();
  const { t } = useI18n();
  // Touches both the single notice and the keys under 'notices', since a confirmation concerns the
  // open page as well as the lists.
  const confirmation = useChange(() => communication.acknowledge(id), {
    touches: [['notice', id], ['notices']],
    waits: true,
  });
  // The thanks depend on given alone, so they appear once the fetched notice carries the
  // confirmation. If sending fails, the button stays for another try with the error below it.
  return (
    <View style={[styles.box, { borderColor: palette.separator }]}>
      {given ? (
        <Text>{t('notices.thanks')}</Text>
      ) : (
        <>
          <Text>{t('notices.needsAcknowledgement')}</Text>
          <Button label={t('notices.acknowledge')} onPress={confirmation.run} busy={confirmation.busy} />
          {confirmation.error && (
            <Text variant="footnote" tone="critical" role="alert">
              {errorText(confirmation.error, t)}
            </Text>
          )}
        </>
      )}
    </View>
  );
}

/**
 * The sheet is built once when the module loads, while the palette comes from a hook, so the
 * border colours are added where the styles are used. Baseline alignment sets the small time level
 * with the larger name.
 */
const styles = StyleSheet.create({
  sender: {
    flexDirection: 'row',
    gap: space.md,
    paddingBottom: space.lg,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  line: { flexDirection: 'row', alignItems: 'baseline', gap: 6 },
  box: {
    gap: space.md,
    padding: space.lg,
    borderWidth: 1,
    borderRadius: radius.lg,
    borderCurve: 'continuous',
  },
});
