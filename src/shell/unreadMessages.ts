import { useQuery } from '@tanstack/react-query';
import { communication } from '@/client/endpoints/app';

/** How many conversations hold something new; asked again every minute while `enabled`. */
export const useUnreadMessages = (enabled = true) =>
  useQuery({
    queryKey: ['messages', 'unread'],
    queryFn: communication.unreadCount,
    refetchInterval: 60_000,
    enabled,
  });
