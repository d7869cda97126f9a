import type { QueryClient, QueryKey } from '@tanstack/react-query';
import { ApiError } from '@/client/http';
import { patiently } from '@/client/patiently';

/** Whether the school may have done what it was asked, though the call failed. */
export const isUnanswered = (error: unknown) =>
  error instanceof ApiError && (error.statusCode === 0 || error.statusCode >= 500);

/** No answer came, and the school could not be asked either how things stand now. */
export class OutcomeUnknown extends ApiError {
  constructor() {
    super(0, 'NETWORK', 'offline');
  }
}

/** What to call a failed step: nobody knows what became of one without an answer. */
export const titleOf = (failure: unknown, refused: string) =>
  failure instanceof OutcomeUnknown ? 'No answer from the school' : refused;

type Standing<Reading> = {
  cache: QueryClient;
  /** The reading that shows whether the step was taken. */
  queryKey: QueryKey;
  /** What the step changes in it, as a text or a number. */
  standing: (reading?: Reading) => string | number | undefined;
};

/**
 * Takes results a step further. Without an answer they are read again; null says that they have moved all the
 * same.
 */
export async function takeStep<Reading, Answer>(
  { cache, queryKey, standing }: Standing<Reading>,
  step: () => Promise<Answer>,
): Promise<Answer | null> {
  const now = () => standing(cache.getQueryData<Reading>(queryKey));
  const before = now();
  try {
    return await step();
  } catch (error) {
    if (!isUnanswered(error)) throw error;
    await patiently(cache.invalidateQueries({ queryKey: ['gradebook'] }));
    if (cache.getQueryState(queryKey)?.isInvalidated !== false) throw new OutcomeUnknown();
    if (now() === before) throw error;
    return null;
  }
}
