/*
 * Draws one notification as a card and, where needed, lays a button for marking it read over the
 * card's corner. The card changes nothing itself: both presses are handed to the caller, and the
 * unread look goes once a notification with readAt comes in. That look is an accent border and a
 * filled circle behind the icon of the event.
 */
import { StyleSheet, View } from 'react-native';
import type { NotificationPriority } from '@/domain';
import { useI18n } from '@/i18n/app';
import { Card } from '@/ui/Card';
import { Icon } from '@/ui/Icon';
import { Pill } from '@/ui/Pill';
import { Press } from '@/ui/Press';
import { SentAt } from '@/ui/SentAt';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import { messagePreview } from '@/ui/words';
import { eventIcon } from './eventIcon';

export interface InAppNotification {
  id: string;
  event: string;
  priority: NotificationPriority;
  title: string;
  body: string;
  /**
   * Empty or missing means unread; the moment itself is not shown.
   */
  readAt?: string | null;
  /** Where it leads; only a route of the app is opened. */
  actionUrl?: string | null;
  /**
   * Words for the link; when empty, the general text for opening is used, and without an actionUrl
   * neither appears.
   */
  actionLabel?: string | null;
  createdAt: string;
}

type NotificationCardProps = {
  notification: InAppNotification;
  onPress: () => void;
  /**
   * Called only from the corner button, so never for a card that has a link or was read.
   */
  onMarkRead: () => void;
};

export function NotificationCard({ notification, onPress, onMarkRead }: NotificationCardProps) {
  const palette = usePalette();
  const { t } = useI18n();
  const { event, priority, title, body, actionUrl, actionLabel, createdAt } = notification;
  const isUnread = !notification.readAt;
  // Built first, because it is returned either alone or wrapped together with the button.
  const card = (
    <Card onPress={onPress} style={isUnread && { borderWidth: 1, borderColor: palette.accent }}>
      <View style={styles.top}>
        <View style={[styles.circle, { backgroundColor: isUnread ? palette.accent : palette.surfaceMuted }]}>
          <Icon name={eventIcon(event)} size={14} color={isUnread ? '#FFFFFF' : palette.tertiaryLabel} />
        </View>
        <Text variant="headline" numberOfLines={2} style={{ flex: 1 }}>
          {title}
        </Text>
        {priority === 'CRITICAL' && <Pill label="critical" tone="critical" />}
        {priority === 'HIGH' && <Pill label="high" tone="caution" />}
      </View>
      <Text variant="subhead" tone="secondary" numberOfLines={4}>
        {messagePreview(body, title)}
      </Text>
      <View style={styles.foot}>
        <Text variant="caption" tone="tertiary">
          <SentAt moment={createdAt} />
        </Text>
        {!!actionUrl && (
          <Text variant="footnote" tone="accent" style={styles.link}>
            {`${actionLabel || t('notifications.open')} →`}
          </Text>
        )}
      </View>
    </Card>
  );
  // The link's words and the button share the bottom right corner, so a card has one or the other.
  // An unread notification with an actionUrl therefore shows no button; pressing the card is what
  // reports it.
  if (actionUrl || !isUnread) return card;
  return (
    <View>
      {card}
      {/* Above the card and not in it: a button inside a button can't be reached by those who hear the screen. */}
      <Press onPress={onMarkRead} style={styles.markRead}>
        <Text variant="footnote" tone="accent" style={styles.link}>
          {t('notifications.markRead')}
        </Text>
      </Press>
    </View>
  );
}

/**
 * The button is placed out of the flow, against the wrapper's edges, and its padding moves the
 * words in over the card's foot while widening the area to press. The foot's minHeight keeps room
 * there.
 */
const styles = StyleSheet.create({
  top: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  circle: { width: 26, height: 26, borderRadius: 13, alignItems: 'center', justifyContent: 'center' },
  foot: {
    minHeight: 18,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 10,
  },
  markRead: { position: 'absolute', right: 0, bottom: 0, padding: space.lg + 1 },
  link: { fontWeight: '600' },
});
