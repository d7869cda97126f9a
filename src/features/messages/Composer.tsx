/*
 * Sends replies to one conversation and keeps the typed text as a draft until it is delivered.
 * Sending goes from the draft to the save, which can recognise the message in the conversation
 * itself; on success the message is put into the cached conversation and the draft is told. An
 * error shows only while the draft is still awaited.
 */
import { useQueryClient } from '@tanstack/react-query';
import { communication } from '@/client/endpoints/app';
import { errorText } from '@/client/errorText';
import { presentMoment } from '@/device/clock';
import { useI18n } from '@/i18n/app';
import { useSignedIn } from '@/shell/session';
import { Text } from '@/ui/Text';
import { useDraft } from '@/ui/useDraft';
import { useSave } from '@/ui/useSave';
import { WriteBox } from '@/ui/WriteBox';
import { withSaid, type ThreadDetail, type ThreadMessage } from './thread';
import { threadQuery } from './threadQueries';

type ComposerProps = { threadId: string; messages: readonly ThreadMessage[] };

/** Where a reply is written. What is typed stays until the school has it. */
export function Composer({ threadId, messages }: ComposerProps) {
  const { t } = useI18n();
  const ownId = useSignedIn().snapshot.user.id;
  // The draft gets the texts of the person's own messages alone; what others wrote has no bearing
  // on it.
  const own = messages.filter(({ senderId }) => senderId === ownId).map(({ body }) => body);
  const draft = useDraft(threadId, own);
  const cache = useQueryClient();
  const reply = useSave({
    list: threadQuery(threadId),
    inSight: true,
    body: (text: string) => text,
    // The server's answer is dropped by `void`, so a plain success brings no message along and
    // onDone has to build one.
    add: async text => void (await communication.reply(threadId, text)),
    isIt: (message, text) => message.senderId === ownId && message.body === text,
    touches: [['messages']],
    // `arrived` can be an earlier attempt. If "Hello" has arrived and "Hello there" was to be
    // sent, this stops before the draft counts as delivered, and the longer text stays in the box.
    onDone: (arrived, text) => {
      // An earlier attempt has arrived in other words: these are still to be sent.
      if (arrived && arrived.body !== text) return;
      // The moment serves as the time and also as a provisional id for the message built here.
      const createdAt = presentMoment().toISOString();
      const said = arrived || { id: createdAt, senderId: ownId, body: text, createdAt };
      const { queryKey } = threadQuery(threadId);
      cache.setQueryData<ThreadDetail>(
        queryKey,
        now => now && { ...now, messages: withSaid(now.messages, said) },
        // This is no reading, after which the list would be read again, too.
        { updatedAt: cache.getQueryState(queryKey)?.dataUpdatedAt },
      );
      draft.deliver(text);
    },
  });
  // The draft is told first, then the save starts. The text goes out trimmed, and isIt compares
  // bodies with exactly that text.
  const send = () => {
    draft.send();
    reply.run(draft.text.trim());
  };

  return (
    <WriteBox
      above={
        reply.error &&
        draft.isAwaited && (
          <Text variant="footnote" tone="critical" role="alert">
            {errorText(reply.error, t)}
          </Text>
        )
      }
      value={draft.text}
      onChange={draft.type}
      onSend={send}
      busy={reply.busy}
      placeholder={t('messages.placeholder')}
      sendLabel={t('messages.send')}
      maxLength={10_000}
    />
  );
}
