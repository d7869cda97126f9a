import { api } from '../adapter';

export interface AlertPreference {
  event: string;
  channel: string;
  enabled: boolean;
}

/** Which alerts reach the account, and how. */
export const preferences = {
  list: () => api.get<{ preferences: AlertPreference[] }>('/notifications/preferences'),
  set: <T>(body: AlertPreference) => api.post<T>('/notifications/preferences', body),
};
