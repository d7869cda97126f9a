import type { QueryClient, QueryKey } from '@tanstack/react-query';
import { forgetAfterSession } from '@/client/forgetting';
import { isUnanswered } from '@/client/unanswered';

interface Sending<Known> {
  /** The list in which it will stand, and what is known of that from before. */
  list: QueryKey;
  known: Known;
  /** When the form stopped waiting for an answer. */
  lostAt: number;
}

/** What forms have sent and heard nothing of yet. It outlives them, for people close a form that gets no answer. */
const sendings = new Map<string, Sending<unknown>>();
forgetAfterSession(() => sendings.clear());

export const noteSending = (name: string, list: QueryKey, known: unknown) =>
  sendings.set(name, { list, known, lostAt: Infinity });

export function noteEnd(name: string, failure?: unknown) {
  const sending = sendings.get(name);
  if (sending && isUnanswered(failure)) sending.lostAt = Date.now();
  else sendings.delete(name);
}

/** For a form that opens: what others have left behind, but for lists that were read since, where people can see it. */
export function leftBehindBy<Known>(cache: QueryClient): Map<string, Known> {
  const isUnseen = ({ list, lostAt }: Sending<unknown>) =>
    (cache.getQueryState(list)?.dataUpdatedAt ?? 0) < lostAt;
  const unseen = [...sendings].filter(([, sending]) => isUnseen(sending));
  return new Map(unseen.map(([name, { known }]) => [name, known as Known]));
}
