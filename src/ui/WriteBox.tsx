/*
 * Draws a text field with a round send button beside it. The text lives with the caller: each
 * change goes out through `onChange` and comes back as `value`, and the button calls `onSend`
 * without an argument. Emptying the field after a message was sent is therefore up to the caller.
 */
import type { ReactNode, Ref } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { growing } from '@/device/growing';
import { Icon } from '@/ui/Icon';
import { Press } from '@/ui/Press';
import { nextTapIsMeant } from '@/ui/tapped';
import { gutter, space, type, usePalette } from '@/ui/tokens';

export type WriteBoxProps = {
  /** Stands above the box: what is answered, why it was not sent. */
  above?: ReactNode;
  value: string;
  onChange: (text: string) => void;
  /**
   * Called by the button alone; the field is multiline and has no submit handler.
   */
  onSend: () => void;
  /** A message is on its way. */
  busy?: boolean;
  placeholder: string;
  /** What the box is called where it cannot be seen; else the placeholder. */
  label?: string;
  sendLabel: string;
  maxLength?: number;
  ref?: Ref<TextInput>;
};

/** The foot of a conversation, where a message is written and sent. It grows with the text. */
export function WriteBox({
  above,
  value,
  onChange,
  onSend,
  busy = false,
  placeholder,
  label = placeholder,
  sendLabel,
  maxLength,
  ref,
}: WriteBoxProps) {
  const palette = usePalette();
  // Text of nothing but spaces or line breaks can't be sent, nor a second message while one is on
  // its way. Only the button is held back by this: the field stays open for typing. The trimming
  // serves the test alone, so `value` keeps its spaces.
  const ready = value.trim() !== '' && !busy;
  return (
    <View style={[styles.foot, { borderTopColor: palette.separator }]}>
      {above}
      <View style={[styles.box, { backgroundColor: palette.surface, borderColor: palette.separator }]}>
        <TextInput
          ref={ref}
          multiline
          value={value}
          onChangeText={text => {
            nextTapIsMeant();
            onChange(text);
          }}
          placeholder={placeholder}
          placeholderTextColor={palette.secondaryLabel}
          selectionColor={palette.accent}
          aria-label={label}
          maxLength={maxLength}
          style={[type.body, growing, styles.input, { color: palette.label }]}
        />
        <Press
          onPress={onSend}
          disabled={!ready}
          scaleTo={0.9}
          hitSlop={6}
          accessibilityLabel={sendLabel}
          style={[styles.send, { backgroundColor: palette.accent, opacity: ready ? 1 : 0.35 }]}
        >
          <Icon name="arrowUp" size={19} color="#FFFFFF" strokeWidth={2.4} />
        </Press>
      </View>
    </View>
  );
}

/**
 * The measures depend on each other. The button takes 34 and a margin of 2 on both sides, which is
 * the 38 of an empty input; with the padding of the box that makes 42, and a radius of 21 rounds
 * the ends fully. Past 140 the input stops growing, and `flex-end` keeps the button at the last
 * line.
 */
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
