/*
 * Lists and counts notifications and marks them as read, either by id or all together.
 */
import { api } from '../adapter';

interface NotificationFilter {
  unreadOnly?: boolean;
  cursor?: string | null;
  take?: number;
}

/** The notifications inside the app. */
export const notifications = {
  // The spread comes first so that the later `unreadOnly` wins; it turns false into undefined and
  // keeps true.
  list: <T>(filter: NotificationFilter) =>
    api.get<T>('/notifications', { query: { ...filter, unreadOnly: filter.unreadOnly || undefined } }),
  unreadCount: () => api.get<{ count: number }>('/notifications/unread-count'),
  markRead: <T>(ids: string[]) => api.post<T>('/notifications/read', { ids }),
  markAllRead: <T>() => api.post<T>('/notifications/read-all'),
};
