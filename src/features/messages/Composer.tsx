import { useState } from 'react';
import { communication } from '@/client/endpoints/app';
import { errorText } from '@/client/errorText';
import { useI18n } from '@/i18n/app';
import { useSignedIn } from '@/shell/session';
import { delivered, edited, EMPTY, sent } from '@/ui/draft';
import { Text } from '@/ui/Text';
import { useHeldPage } from '@/ui/useHeldPage';
import { useSave } from '@/ui/useSave';
import { WriteBox } from '@/ui/WriteBox';
import { isMuch } from '@/ui/written';
import { threadQuery } from './threadQueries';

/** Where a reply is written. What is typed stays until the school has it. */
export function Composer({ threadId }: { threadId: string }) {
  const { t } = useI18n();
  const [draft, setDraft] = useState(EMPTY);
  useHeldPage(isMuch(draft.text));
  const ownId = useSignedIn().snapshot.user.id;
  const reply = useSave({
    list: threadQuery(threadId),
    body: (text: string) => text,
    add: async text => void (await communication.reply(threadId, text)),
    isIt: (message, text) => message.senderId === ownId && message.body === text,
    touches: [['messages']],
    // Where an earlier attempt has arrived in other words, these are still to be sent.
    onDone: (arrived, text) => (!arrived || arrived.body === text) && setDraft(delivered),
  });
  const send = () => {
    setDraft(sent);
    reply.run(draft.text.trim());
  };

  return (
    <WriteBox
      above={
        reply.error && (
          <Text variant="footnote" tone="critical" role="alert">
            {errorText(reply.error, t)}
          </Text>
        )
      }
      value={draft.text}
      onChange={typed => setDraft(now => edited(now, typed))}
      onSend={send}
      busy={reply.busy}
      placeholder={t('messages.placeholder')}
      sendLabel={t('messages.send')}
      maxLength={10_000}
    />
  );
}
