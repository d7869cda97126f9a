import { useState } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { communication } from '@/client/endpoints/app';
import { errorText } from '@/client/errorText';
import { growing } from '@/device/growing';
import { useI18n } from '@/i18n/app';
import { delivered, edited, EMPTY, sent } from '@/ui/draft';
import { Icon } from '@/ui/Icon';
import { Press } from '@/ui/Press';
import { Text } from '@/ui/Text';
import { gutter, space, type, usePalette } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';

/** Where a reply is written. What is typed stays until the school has it. */
export function Composer({ threadId }: { threadId: string }) {
  const palette = usePalette();
  const { t } = useI18n();
  const [draft, setDraft] = useState(EMPTY);
  const text = draft.text.trim();
  const reply = useChange((body: string) => communication.reply(threadId, body), {
    touches: [['messages']],
    onDone: () => setDraft(delivered),
  });
  const ready = text !== '' && !reply.busy;
  const send = () => {
    setDraft(sent);
    reply.run(text);
  };

  return (
    <View style={[styles.foot, { borderTopColor: palette.separator }]}>
      {reply.error && (
        <Text variant="footnote" tone="critical" role="alert">
          {errorText(reply.error, t)}
        </Text>
      )}
      <View style={[styles.box, { backgroundColor: palette.surface, borderColor: palette.separator }]}>
        <TextInput
          multiline
          value={draft.text}
          onChangeText={typed => setDraft(now => edited(now, typed))}
          placeholder={t('messages.placeholder')}
          placeholderTextColor={palette.secondaryLabel}
          selectionColor={palette.accent}
          aria-label={t('messages.placeholder')}
          maxLength={10_000}
          style={[type.body, growing, styles.input, { color: palette.label }]}
        />
        <Press
          onPress={send}
          disabled={!ready}
          scaleTo={0.9}
          hitSlop={6}
          accessibilityLabel={t('messages.send')}
          style={[styles.send, { backgroundColor: palette.accent, opacity: ready ? 1 : 0.35 }]}
        >
          <Icon name="arrowUp" size={19} color="#FFFFFF" strokeWidth={2.4} />
        </Press>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  foot: {
    gap: space.sm,
    paddingHorizontal: gutter,
    paddingVertical: space.sm,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  box: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    borderRadius: 21,
    borderCurve: 'continuous',
    borderWidth: StyleSheet.hairlineWidth,
    padding: 2,
  },
  input: {
    flex: 1,
    minHeight: 38,
    maxHeight: 140,
    paddingHorizontal: 14,
    paddingVertical: 8,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  send: {
    width: 34,
    height: 34,
    margin: 2,
    borderRadius: 17,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
