import type { QueryClient, QueryKey } from '@tanstack/react-query';
import { forgetAfterSession } from '@/client/forgetting';
import { isMeantAgain, isUnanswered } from '@/client/unanswered';

interface Sending {
  sent: unknown;
  /** The list in which it will stand. */
  list: QueryKey;
  /** What the school holds of it. */
  lookUp: () => Promise<unknown>;
}

interface Unanswered extends Sending {
  /** Ends well, however the call ends. */
  end: Promise<void>;
  /** When the form stopped waiting for an answer. */
  lostAt: number;
}

/** What forms have sent and heard nothing of yet. It outlives them, for people close a form that gets no answer. */
const unanswered = new Map<string, Unanswered>();
forgetAfterSession(() => unanswered.clear());

export const forgetSending = (name: string) => unanswered.delete(name);

/** Remembers what is being sent until the school has answered. Another form may send something meanwhile. */
export function noteSending<Answer>(name: string, sending: Sending, call: Promise<Answer>): Promise<Answer> {
  const forget = () => void (unanswered.get(name) === noted && unanswered.delete(name));
  const end = call.then(forget, failure => {
    if (isUnanswered(failure)) noted.lostAt = Date.now();
    else forget();
  });
  const noted = { ...sending, end, lostAt: Infinity };
  unanswered.set(name, noted);
  return call;
}

/**
 * For a form that opens: what others have left behind, but for lists that were read since, where people have seen it. Who
 * fills it in again at once has hardly looked.
 */
export function leftBehindBy(cache: QueryClient): Map<string, Unanswered> {
  const isUnseen = ({ list, lostAt }: Unanswered) =>
    !isMeantAgain(lostAt) || (cache.getQueryState(list)?.dataUpdatedAt ?? 0) < lostAt;
  return new Map([...unanswered].filter(([, sending]) => isUnseen(sending)));
}
