import { router } from 'expo-router';
import { useI18n } from '@/i18n/app';
import { IconButton } from '@/ui/IconButton';
import { useUnreadNotifications } from './useUnreadNotifications';

/** Says in the header of a home how many notifications are new, and leads to them. */
export function NotificationBell() {
  const { t } = useI18n();
  const { data } = useUnreadNotifications();
  return (
    <IconButton
      icon="bell"
      label={t('notifications.title')}
      badge={data?.count ?? 0}
      onPress={() => router.push('/notifications')}
    />
  );
}
