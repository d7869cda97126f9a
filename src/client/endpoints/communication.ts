/*
 * Turns each call about announcements, class chat and conversation threads into one request
 * through the shared `api` adapter, and hands back what the adapter returns. The methods hold no
 * state and do not call one another. Ids go into an address through the `path` tag, filters go as
 * `query`. Where `T` appears, it is the caller's own claim about the answer; nothing here checks
 * it at run time.
 */
import { api, path, type Form, type Query } from '../adapter';

/** Notices, class chat and conversations. */
export const communication = {
  writers: <T>() => api.get<T>('/communication/announcements/writers'),
  grantWriter: <T>(body: Form<'grantAnnouncementWriter'>) =>
    api.post<T>('/communication/announcements/writers', body),
  // `api.delete` takes its options as the second argument, where `api.post` has the body, so the
  // reason goes in directly.
  revokeWriter: <T>(id: string, reason: string) =>
    api.delete<T>(path`/communication/announcements/writers/${id}`, { reason }),

  announcements: <T>(query?: Query) => api.get<T>('/communication/announcements', { query }),
  acknowledge: <T>(id: string) => api.post<T>(path`/communication/announcements/${id}/acknowledge`),

  classRooms: <T>() => api.get<T>('/communication/class-chat'),
  classChat: <T>(roomId: string) => api.get<T>(path`/communication/class-chat/${roomId}`),
  // The text travels as `body`, just as it was passed. Null and an empty string both count as no
  // reply: ('r1', 'Hi', '') gives { body: 'Hi', replyToId: undefined }.
  postToClassChat: <T>(roomId: string, text: string, replyToId?: string | null) =>
    api.post<T>(path`/communication/class-chat/${roomId}`, { body: text, replyToId: replyToId || undefined }),
  reactInClassChat: <T>(roomId: string, messageId: string, emoji: string) =>
    api.post<T>(path`/communication/class-chat/${roomId}/messages/${messageId}/react`, { emoji }),

  announcement: <T>(id: string) => api.get<T>(path`/communication/announcements/${id}`),
  createAnnouncement: <T>(body: Form<'createSchoolAnnouncement'>) =>
    api.post<T>('/communication/announcements', body),
  updateAnnouncement: <T>(id: string, body: Form<'updateSchoolAnnouncement'>) =>
    api.patch<T>(path`/communication/announcements/${id}`, body),
  // The form is the request body, while the reason goes apart from it in the options.
  publishAnnouncement: <T>(id: string, body: Form<'publishSchoolAnnouncement'>, reason: string) =>
    api.post<T>(path`/communication/announcements/${id}/publish`, body, { reason }),
  archiveAnnouncement: <T>(id: string) => api.post<T>(path`/communication/announcements/${id}/archive`),
  removeAnnouncement: <T>(id: string, reason: string) =>
    api.delete<T>(path`/communication/announcements/${id}`, { reason }),
  readership: <T>(id: string) => api.get<T>(path`/communication/announcements/${id}/readership`),

  threads: <T>(query?: Query) => api.get<T>('/communication/threads', { query }),
  unreadCount: () => api.get<{ count: number }>('/communication/threads/unread-count'),
  thread: <T>(id: string) => api.get<T>(path`/communication/threads/${id}`),
  correspondents: <T>(query?: Query) => api.get<T>('/communication/correspondents', { query }),
  startThread: <T>(body: Form<'startThread'>) => api.post<T>('/communication/threads', body),
  post: <T>(id: string, body: Form<'postMessage'>) =>
    api.post<T>(path`/communication/threads/${id}/messages`, body),
};
