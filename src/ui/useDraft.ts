import { useState, useSyncExternalStore } from 'react';
import { forgetAfterSession } from '@/client/forgetting';
import { delivered, edited, sent, type Draft } from '@/ui/draft';
import { useHeldPage } from '@/ui/useHeldPage';
import { isMuch } from '@/ui/written';

interface Kept extends Draft {
  /** How often the conversation held the same words before. */
  before: number;
  /** Sent to some of its readers only. */
  isInternal: boolean;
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
  const timesSaid = (draft: Draft) => own?.filter(words => words === wordsSent(draft)).length;

  const last = useSyncExternalStore(watch, () => kept.get(conversation));
  const hasArrived = !!last?.sending && (timesSaid(last) ?? 0) > last.before;
  const held = hasArrived ? { ...last, ...delivered(last) } : last;
  const draft = held?.text ? held : { text: typed, sending: null };
  return {
    text: draft.text,
    /** Whoever sends it again means the same readers. */
    isInternal: !!held?.text && held.isInternal,
    type: (text: string) =>
      held?.text ? keep(conversation, { ...held, ...edited(held, text) }) : setTyped(text),
    /** All of it is on its way. */
    send: (isInternal = false) => {
      const whole = sent(draft);
      keep(conversation, { ...whole, before: timesSaid(whole) ?? Infinity, isInternal });
      setTyped('');
    },
    /** The school has these words; what was typed or sent since stays. */
    deliver: (words: string) => {
      const now = kept.get(conversation);
      if (now && wordsSent(now) === words) keep(conversation, { ...now, ...delivered(now) });
    },
  };
}
