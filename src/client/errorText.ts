import { ApiError } from './http';

/** The one sentence for any failed call. `t` is the app translator's. */
export function errorText(error: unknown, t: (key: 'common.offline' | 'common.failed') => string): string {
  if (!(error instanceof ApiError)) return t('common.failed');
  if (error.statusCode === 0) return t('common.offline');
  return error.message || t('common.failed');
}
