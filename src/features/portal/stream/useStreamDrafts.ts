import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import type { FamilyStreamPreference } from '@/client/endpoints/streams';
import { draftOf, type StreamDraft } from './streamChoice';

export const STREAM_FORMS = ['streams', 'mine'];

/** A card begins afresh once the school holds another choice, or has decided. */
export const keyOf = ({ id, firstChoice, status }: FamilyStreamPreference) =>
  [id, firstChoice, status].join(' ');

/** What is typed for each child. It outlives a failed reading, which takes the cards away. */
export function useStreamDrafts() {
  const cache = useQueryClient();
  const [typed, setTyped] = useState<Readonly<Record<string, { card: string; draft: StreamDraft } | null>>>(
    {},
  );
  return {
    draftFor: (item: FamilyStreamPreference) => {
      const own = typed[item.id];
      return own?.card === keyOf(item) ? own.draft : draftOf(item);
    },
    type: (item: FamilyStreamPreference, draft: StreamDraft) =>
      setTyped(now => ({ ...now, [item.id]: { card: keyOf(item), draft } })),
    /** The school has this much. What was typed meanwhile goes along to the card that takes the place of this one. */
    settle: (item: FamilyStreamPreference, sent: StreamDraft) => {
      const held: FamilyStreamPreference = { ...item, ...sent, status: 'SUBMITTED' };
      cache.setQueryData<{ items: FamilyStreamPreference[] }>(
        STREAM_FORMS,
        now => now && { ...now, items: now.items.map(each => (each.id === item.id ? held : each)) },
      );
      setTyped(now => {
        const own = now[item.id];
        const isMore = own?.card === keyOf(item) && own.draft !== sent;
        return { ...now, [item.id]: isMore ? { ...own, card: keyOf(held) } : null };
      });
      void cache.invalidateQueries({ queryKey: ['streams'] });
    },
  };
}
