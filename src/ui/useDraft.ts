import { useState, useSyncExternalStore } from 'react';
import { forgetAfterSession } from '@/client/forgetting';
import { delivered, edited, sent, type Draft } from '@/ui/draft';
import { useHeldPage } from '@/ui/useHeldPage';
import { isMuch } from '@/ui/written';

interface Kept extends Draft {
  /** How often the conversation held the same words before. */
  before: number;
}

/** What was sent in conversations, until the school has it. It outlives the page, and stands in its box again. */
const kept = new Map<string, Kept>();
forgetAfterSession(() => kept.clear());

const listeners = new Set<() => void>();
const watch = (listener: () => void) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};
const keep = (conversation: string, draft: Kept) => {
  if (draft.text) kept.set(conversation, draft);
  else kept.delete(conversation);
  listeners.forEach(listener => listener());
};

/**
 * What somebody writes in a conversation, named by its id. `own` is what they have said there: what arrives late is seen
 * by that, and leaves the box.
 */
export function useDraft(conversation: string, own?: readonly string[]) {
  const [typed, setTyped] = useState('');
  useHeldPage(isMuch(typed));
  const timesSaid = ({ text, sending }: Draft) =>
    own?.filter(words => words === text.slice(sending?.from, sending?.to)).length;

  const last = useSyncExternalStore(watch, () => kept.get(conversation));
  const hasArrived = !!last?.sending && (timesSaid(last) ?? 0) > last.before;
  const held = hasArrived ? { ...last, ...delivered(last) } : last;
  const draft = held?.text ? held : { text: typed, sending: null };
  return {
    text: draft.text,
    type: (text: string) =>
      held?.text ? keep(conversation, { ...held, ...edited(held, text) }) : setTyped(text),
    /** All of it is on its way. */
    send: () => {
      const whole = sent(draft);
      keep(conversation, { ...whole, before: timesSaid(whole) ?? Infinity });
      setTyped('');
    },
    /** The school has what was sent; what was typed since stays. */
    deliver: () => {
      const now = kept.get(conversation);
      if (now) keep(conversation, { ...now, ...delivered(now) });
    },
  };
}
