import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { Stack } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { notifications } from '@/client/endpoints/notifications';
import { isAppRoute } from '@/device/safeLink';
import { useI18n } from '@/i18n/app';
import { openPlace } from '@/shell/openPlace';
import { Failed } from '@/ui/Failed';
import { HeaderAction } from '@/ui/HeaderAction';
import { FadeIn } from '@/ui/Rise';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { SkeletonList } from '@/ui/Skeleton';
import { StateView } from '@/ui/StateView';
import { space } from '@/ui/tokens';
import { NotificationCard, type InAppNotification } from './NotificationCard';

/** What the school has told the signed-in person. */
export function NotificationsScreen() {
  const { t } = useI18n();
  const cache = useQueryClient();
  const [shown, setShown] = useState<'all' | 'unread'>('all');
  const list = useQuery({
    queryKey: ['notifications', 'list', shown],
    queryFn: () =>
      notifications.list<{ items: InAppNotification[] }>({ take: 50, unreadOnly: shown === 'unread' }),
  });
  const items = list.data?.items ?? [];

  const onSuccess = () => cache.invalidateQueries({ queryKey: ['notifications'] });
  const markRead = useMutation({ mutationFn: (id: string) => notifications.markRead([id]), onSuccess });
  const markAll = useMutation({ mutationFn: () => notifications.markAllRead(), onSuccess });

  const open = ({ id, readAt, actionUrl }: InAppNotification) => {
    if (!readAt) markRead.mutate(id);
    // A notification leads to pages of the app only.
    if (isAppRoute(actionUrl)) openPlace(actionUrl);
  };

  return (
    <Screen refreshing={list.isRefetching} onRefresh={list.refetch} contentStyle={{ gap: space.lg }}>
      <Stack.Screen options={{ title: t('notifications.title') }} />
      {items.some(({ readAt }) => !readAt) && (
        <HeaderAction label={t('notifications.markAll')} onPress={() => markAll.mutate()} />
      )}
      <Segmented
        value={shown}
        onChange={setShown}
        options={[
          { value: 'all', label: t('notifications.all') },
          { value: 'unread', label: t('notifications.unread') },
        ]}
      />
      {list.isPending ? (
        <SkeletonList rows={6} />
      ) : list.isError ? (
        <Failed error={list.error} retry={list.refetch} />
      ) : items.length > 0 ? (
        <View style={{ gap: space.md }}>
          {items.map((notification, index) => (
            <FadeIn key={notification.id} index={index}>
              <NotificationCard
                notification={notification}
                onPress={() => open(notification)}
                onMarkRead={() => markRead.mutate(notification.id)}
              />
            </FadeIn>
          ))}
        </View>
      ) : shown === 'unread' ? (
        <StateView icon="bell" title={t('notifications.upToDate')} />
      ) : (
        <StateView icon="bell" title={t('notifications.empty')} detail={t('notifications.emptyHint')} />
      )}
    </Screen>
  );
}
