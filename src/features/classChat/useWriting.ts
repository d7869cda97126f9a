import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';
import { communication } from '@/client/endpoints/communication';
import { presentMoment } from '@/device/clock';
import { withSaid } from '@/features/messages/thread';
import { useWebT } from '@/i18n/web';
import { useSignedIn } from '@/shell/session';
import { useDraft } from '@/ui/useDraft';
import { useSave } from '@/ui/useSave';
import { chatQuery } from './chat';
import type { ClassChat } from './room';

interface Saying {
  roomId: string;
  replyToId?: string;
}

export type Writing = ReturnType<typeof useWriting>;

/**
 * What somebody writes, and its way to the school. Both outlive a change of rooms: words that were not sent yet go along,
 * nothing of them is lost before the school has it, and nothing is said twice.
 */
export function useWriting(shownId: string) {
  const w = useWebT('portal.chat');
  const cache = useQueryClient();
  const { id: authorUserId, displayName: authorName } = useSignedIn().snapshot.user;
  const { data: shown } = useQuery({ ...chatQuery(shownId), enabled: false });
  const own = shown?.items.filter(({ isMine }) => isMine).map(({ body }) => body);
  const draft = useDraft<string | undefined>(shownId, own);
  const isAnswered = (id?: string) => draft.change(now => (now === id ? undefined : now));
  const answerHasArrived = useEffectEvent(isAnswered);
  const { arrivedWith } = draft;
  useEffect(() => {
    if (arrivedWith) answerHasArrived(arrivedWith);
  }, [arrivedWith]);
  const post = useSave({
    list: ({ roomId }) => chatQuery(roomId),
    inSight: true,
    body: (saying: Saying) => ({ ...saying, body: draft.text.trim() }),
    add: async ({ roomId, body, replyToId }) =>
      void (await communication.postToClassChat(roomId, body, replyToId)),
    isIt: (message, { body }) => message.isMine && message.body === body,
    about: ({ roomId }) => roomId,
    touches: [['communication', 'class-chat']],
    failed: w('notSent'),
    onDone: (arrived, { roomId, body, replyToId }) => {
      // An earlier attempt has arrived in other words: these are still to be sent.
      if (arrived && arrived.body !== body) return;
      const createdAt = presentMoment().toISOString();
      cache.setQueryData<ClassChat>(chatQuery(roomId).queryKey, now => {
        if (!now) return now;
        const written = { id: createdAt, createdAt, authorUserId, authorName, isMine: true, body };
        const replyTo = now.items.find(({ id }) => id === replyToId) ?? null;
        return { ...now, items: withSaid(now.items, arrived || { ...written, replyTo, reactions: [] }) };
      });
      draft.deliver(body);
      isAnswered(replyToId);
    },
  });
  return {
    text: draft.text,
    type: draft.type,
    /** The message that is answered, in whichever room it stands. */
    answeredId: draft.along,
    answer: (id?: string) => draft.change(() => id),
    /** Of words that were sent before the room has been read, nobody could tell whether they have arrived. */
    canSend: !!shown && !post.busy,
    send: (saying: Saying) => {
      draft.send();
      post.run(saying);
    },
  };
}
