import type { QueryClient, QueryKey } from '@tanstack/react-query';
import { patiently } from '@/client/patiently';
import { isUnanswered, OutcomeUnknown } from '@/client/unanswered';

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
