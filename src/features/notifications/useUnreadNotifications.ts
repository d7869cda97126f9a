import { useQuery } from '@tanstack/react-query';
import { notifications } from '@/client/endpoints/notifications';

/** How many notifications the signed-in person has not read, for the bells that say so. */
export const useUnreadNotifications = (enabled = true) =>
  useQuery({
    queryKey: ['notifications', 'unread'],
    queryFn: notifications.unreadCount,
    refetchInterval: 60_000,
    enabled,
  });
