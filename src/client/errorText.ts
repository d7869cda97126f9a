import { FormError } from './formError';
import { ApiError, isAccountChanged } from './http';

/** A failure outside the client whose message was written for people. */
export class ToldError extends Error {
  constructor(
    message: string,
    /** For a toast whose own title would deny it. */
    readonly title?: string,
  ) {
    super(message);
  }
}

/**
 * The one sentence for any failed call. `t` is the app translator's. It is empty, and so nothing is shown, where
 * the account changed meanwhile: the next person has nothing to do with the call.
 */
export function errorText(error: unknown, t: (key: 'common.offline' | 'common.failed') => string): string {
  if (error instanceof ToldError) return error.message;
  if (error instanceof FormError) return error.message;
  if (!(error instanceof ApiError)) return t('common.failed');
  if (error.statusCode === 0) return t('common.offline');
  if (isAccountChanged(error)) return '';
  return error.message || t('common.failed');
}
