import { errorText } from '@/client/errorText';

/**
 * A call of the server that fails in words a person can read, for the `onConfirm` of a reason sheet:
 * `onConfirm={withErrorText(t, reason => suspend(id, reason))}`.
 */
export const withErrorText =
  <Given extends unknown[], Answer>(t: (key: string) => string, call: (...given: Given) => Promise<Answer>) =>
  async (...given: Given): Promise<Answer> => {
    try {
      return await call(...given);
    } catch (failure) {
      throw new Error(errorText(failure, t), { cause: failure });
    }
  };
