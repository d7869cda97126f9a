import type { Dispatch, Ref, SetStateAction } from 'react';
import { StyleSheet, View, type TextInput } from 'react-native';
import { communication } from '@/client/endpoints/communication';
import { useI18n } from '@/i18n/app';
import { useWebT } from '@/i18n/web';
import { delivered, edited, sent, type Draft } from '@/ui/draft';
import { Icon } from '@/ui/Icon';
import { Press } from '@/ui/Press';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import { useSave } from '@/ui/useSave';
import { WriteBox } from '@/ui/WriteBox';
import { chatQuery } from './chat';
import { idOf, isOfGrade, type ClassChatMessage, type ClassChatRoom } from './room';

const QUOTED = 60;

interface ChatComposerProps {
  room: ClassChatRoom;
  draft: Draft;
  onDraft: Dispatch<SetStateAction<Draft>>;
  answering: ClassChatMessage | null;
  onAnswering: Dispatch<SetStateAction<ClassChatMessage | null>>;
  ref: Ref<TextInput>;
}

/** Where something is said to the class. Nothing of it is lost before the school has it, and nothing is said twice. */
export function ChatComposer({ room, draft, onDraft, answering, onAnswering, ref }: ChatComposerProps) {
  const palette = usePalette();
  const { t } = useI18n();
  const w = useWebT('portal.chat');
  const list = chatQuery(idOf(room));
  const post = useSave({
    list,
    body: () => ({ body: draft.text.trim(), replyToId: answering?.id }),
    add: async ({ body, replyToId }) =>
      void (await communication.postToClassChat(idOf(room), body, replyToId)),
    isIt: (message, { body }) => message.isMine && message.body === body,
    touches: [list.queryKey],
    failed: w('notSent'),
    onDone: (arrived, { body, replyToId }) => {
      // An earlier attempt has arrived in other words: these are still to be sent.
      if (arrived && arrived.body !== body) return;
      onDraft(delivered);
      onAnswering(now => (now?.id === replyToId ? null : now));
    },
  });
  const send = () => {
    onDraft(sent);
    post.run();
  };

  return (
    <WriteBox
      ref={ref}
      above={
        answering && (
          <View style={styles.reply}>
            <Text variant="footnote" tone="secondary" numberOfLines={1} style={{ flex: 1 }}>
              {`${w('replyingTo')} `}
              <Text variant="footnote" style={{ fontWeight: '600' }}>
                {answering.authorName}
              </Text>
              {`: ${answering.body.slice(0, QUOTED)}`}
            </Text>
            <Press accessibilityLabel={t('common.cancel')} hitSlop={12} onPress={() => onAnswering(null)}>
              <Icon name="x" size={18} color={palette.secondaryLabel} />
            </Press>
          </View>
        )
      }
      value={draft.text}
      onChange={typed => onDraft(now => edited(now, typed))}
      onSend={send}
      busy={post.busy}
      placeholder={w(isOfGrade(room) ? 'placeholderGrade' : 'placeholder')}
      label={w(isOfGrade(room) ? 'sayAriaGrade' : 'sayAria')}
      sendLabel={w('send')}
      maxLength={4000}
    />
  );
}

const styles = StyleSheet.create({
  reply: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingHorizontal: space.xs },
});
