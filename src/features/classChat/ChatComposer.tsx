/*
 * Draws the box for writing to a class chat, with a strip above it quoting the message being
 * answered. It keeps no state of its own: text, sending and the choice of message to answer all go
 * through writing, and the caller supplies the room and the quoted message.
 */
import type { Ref } from 'react';
import { StyleSheet, View, type TextInput } from 'react-native';
import { useI18n } from '@/i18n/app';
import { useWebT } from '@/i18n/web';
import { Icon } from '@/ui/Icon';
import { Press } from '@/ui/Press';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import { WriteBox } from '@/ui/WriteBox';
import { idOf, isOfGrade, type ClassChatMessage, type ClassChatRoom } from './room';
import type { Writing } from './useWriting';

/**
 * The most characters of the answered message put into the strip; the text is also held to one
 * line, so less may be visible.
 */
const QUOTED = 60;

interface ChatComposerProps {
  room: ClassChatRoom;
  writing: Writing;
  /**
   * Left out when the message answers nobody; the strip is then hidden and replyToId is sent as
   * undefined.
   */
  answering?: ClassChatMessage;
  ref: Ref<TextInput>;
}

/** Where something is said to the class. */
export function ChatComposer({ room, writing, answering, ref }: ChatComposerProps) {
  const palette = usePalette();
  const { t } = useI18n();
  const w = useWebT('portal.chat');
  // Cancelling the reply only clears the answered message through writing; it doesn't touch the
  // text. The box counts as busy whenever canSend is false, whatever the cause. A room for a whole
  // grade gets its own placeholder and spoken label.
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
            <Press
              accessibilityLabel={t('common.cancel')}
              hitSlop={12}
              onPress={() => writing.answer(undefined)}
            >
              <Icon name="x" size={18} color={palette.secondaryLabel} />
            </Press>
          </View>
        )
      }
      value={writing.text}
      onChange={writing.type}
      onSend={() => writing.send({ roomId: idOf(room), replyToId: answering?.id })}
      busy={!writing.canSend}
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
