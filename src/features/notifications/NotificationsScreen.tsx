/*
 * Lists the signed-in person's notifications, all or only unread, and lets them be marked read one
 * by one or together. Pressing a card marks it read and then opens its link if that is a route of
 * the app. The cards are drawn from the query alone, so a change shows once the list is read
 * again.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';
import { notifications } from '@/client/endpoints/notifications';
import { isAppRoute } from '@/device/safeLink';
import { useI18n } from '@/i18n/app';
import { openPlace } from '@/shell/openPlace';
import { HeaderAction } from '@/ui/HeaderAction';
import { Reading } from '@/ui/Reading';
import { FadeIn } from '@/ui/Rise';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { NotificationCard, type InAppNotification } from './NotificationCard';

/** What the school has told the signed-in person. */
export function NotificationsScreen() {
  const { t } = useI18n();
  const [shown, setShown] = useState<'all' | 'unread'>('all');
  // The tab is part of the key, so each tab has its own cached list and switching the tab starts
  // its own query.
  const list = useQuery({
    queryKey: ['notifications', 'list', shown],
    // At most 50 are asked for, and the unread tab is filtered by the server, not here.
    queryFn: () =>
      notifications.list<{ items: InAppNotification[] }>({ take: 50, unreadOnly: shown === 'unread' }),
  });
  // Empty until data is there, which also keeps the action for marking all away.
  const items = list.data?.items ?? [];

  // Both tabs and the unread count behind the bell have keys that begin with this word, so one
  // entry covers all three.
  const touches = [['notifications']];
  const markRead = useChange((id: string) => notifications.markRead([id]), { touches });
  const markAll = useChange(() => notifications.markAllRead(), { touches });

  // Marking is started but not waited for, so a slow answer does not hold up the opening. A
  // notification already read is not sent again, and one without a route of the app is only
  // marked.
  const open = ({ id, readAt, actionUrl }: InAppNotification) => {
    if (!readAt) markRead.run(id);
    // A notification leads to pages of the app only.
    if (isAppRoute(actionUrl)) openPlace(actionUrl);
  };

  return (
    <Screen title={t('notifications.title')} shows={[list]} gap="lg">
      {items.some(({ readAt }) => !readAt) && (
        <HeaderAction label={t('notifications.markAll')} onPress={markAll.run} />
      )}
      <Segmented
        value={shown}
        onChange={setShown}
        options={[
          { value: 'all', label: t('notifications.all') },
          { value: 'unread', label: t('notifications.unread') },
        ]}
      />
      <Reading
        of={list}
        tellsFailure
        loading={6}
        empty={
          shown === 'unread'
            ? { icon: 'bell', title: t('notifications.upToDate') }
            : { icon: 'bell', title: t('notifications.empty'), detail: t('notifications.emptyHint') }
        }
      >
        {() => (
          <View style={{ gap: space.md }}>
            {items.map((notification, index) => (
              <FadeIn key={notification.id} index={index}>
                <NotificationCard
                  notification={notification}
                  onPress={() => open(notification)}
                  onMarkRead={() => markRead.run(notification.id)}
                />
              </FadeIn>
            ))}
          </View>
        )}
      </Reading>
    </Screen>
  );
}
