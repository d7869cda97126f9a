import { useEffect, useState, useSyncExternalStore } from 'react';
import { forgetAfterSession } from '@/client/forgetting';
import { delivered, edited, sent, type Draft } from '@/ui/draft';
import { useHeldPage } from '@/ui/useHeldPage';
import { isMuch } from '@/ui/written';

interface Kept extends Draft {
  /** How often the conversation held the same words before. */
  before: number;
  along: unknown;
  /** What went along when it was sent. */
  sentWith: unknown;
}

/** What was sent in conversations, until the school has it. It outlives the page, and stands in its box again. */
const kept = new Map<string, Kept>();
forgetAfterSession(() => kept.clear());

const listeners = new Set<() => void>();
const watch = (listener: () => void) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};
const wordsSent = ({ text, sending }: Draft) => text.slice(sending?.from, sending?.to);
const keep = (conversation: string, draft?: Kept) => {
  if (draft) kept.set(conversation, draft);
  else kept.delete(conversation);
  listeners.forEach(listener => listener());
};

/**
 * What somebody writes in a conversation, named by its id. `own` is what they have said there: what arrives late is seen
 * by that, and leaves the box. Words that come back bring `along` what was chosen for them last, such as who may read them.
 */
export function useDraft<Along = undefined>(
  conversation: string,
  own?: readonly string[],
  initially?: Along,
) {
  const [typed, setTyped] = useState('');
  const [chosen, choose] = useState(() => {
    // Once the words have arrived, only the choice is kept, for the page that was open then. This one begins anew.
    if (!kept.get(conversation)?.text) kept.delete(conversation);
    return initially as Along;
  });
  useHeldPage(isMuch(typed));
  const timesSaid = (draft: Draft) => own?.filter(words => words === wordsSent(draft)).length;

  const last = useSyncExternalStore(watch, () => kept.get(conversation));
  const hasArrived = !!last?.sending && (timesSaid(last) ?? 0) > last.before;
  const held = hasArrived ? { ...last, ...delivered(last) } : last;
  const draft = held?.text ? held : { text: typed, sending: null };
  const isOver = hasArrived && !held?.text;
  useEffect(() => {
    // Or its late answer would bring back what went along with it.
    if (isOver) keep(conversation);
  }, [isOver, conversation]);
  // After an answer the choice, such as "Internal", stays as it is seen, for the person may be writing on already. Where
  // no answer came, but the conversation shows the words, what was chosen on this page counts again.
  const along = held && !isOver ? (held.along as Along) : chosen;
  return {
    text: draft.text,
    along,
    change: (next: (now: Along) => Along) => {
      choose(next);
      const now = kept.get(conversation);
      keep(conversation, now?.text ? { ...now, along: next(now.along as Along) } : undefined);
    },
    type: (text: string) =>
      held?.text ? keep(conversation, { ...held, ...edited(held, text) }) : setTyped(text),
    /** What went along with words that have arrived, though nobody heard of it. */
    arrivedWith: (hasArrived ? last.sentWith : undefined) as Along | undefined,
    /** The school doesn't have yet what was sent last, as far as anybody knows. */
    isAwaited: !!draft.sending,
    /** All of it is on its way. */
    send: () => {
      const whole = sent(draft);
      choose(() => along);
      keep(conversation, { ...whole, before: timesSaid(whole) ?? Infinity, along, sentWith: along });
      setTyped('');
    },
    /** The school has these words; what was typed or sent since stays. */
    deliver: (words: string) => {
      const now = kept.get(conversation);
      if (now && wordsSent(now) === words) keep(conversation, { ...now, ...delivered(now) });
    },
  };
}
