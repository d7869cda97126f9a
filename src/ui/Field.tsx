import { useState, type Ref } from 'react';
import { TextInput, type TextInputProps } from 'react-native';
import { growing } from '@/device/growing';
import { FieldFrame, useBox, type FrameProps } from '@/ui/FieldFrame';
import { type, usePalette } from '@/ui/tokens';
import { useWritten } from '@/ui/written';

export type FieldProps = TextInputProps &
  FrameProps & {
    /** The keyboard leaves what is typed as it is: an address, a code, a name that somebody signs in with. */
    verbatim?: boolean;
    ref?: Ref<TextInput>;
  };

/** A labelled text input. */
export function Field({
  label,
  required,
  hint,
  problem,
  multiline = false,
  verbatim = false,
  onFocus,
  onBlur,
  onChangeText,
  style,
  ...input
}: FieldProps) {
  const palette = usePalette();
  const [focused, setFocused] = useState(false);
  const box = useBox(problem, focused);
  const markWritten = useWritten(input.value);
  return (
    <FieldFrame label={label} required={required} hint={hint} problem={problem}>
      <TextInput
        aria-label={label}
        placeholderTextColor={palette.tertiaryLabel}
        selectionColor={palette.accent}
        autoCapitalize={verbatim ? 'none' : undefined}
        autoCorrect={verbatim ? false : undefined}
        {...input}
        multiline={multiline}
        onChangeText={text => {
          markWritten();
          onChangeText?.(text);
        }}
        onFocus={event => {
          setFocused(true);
          onFocus?.(event);
        }}
        onBlur={event => {
          setFocused(false);
          onBlur?.(event);
        }}
        style={[
          type.body,
          box,
          {
            color: palette.label,
            paddingHorizontal: 14,
            paddingVertical: 12,
            outlineStyle: 'solid',
            outlineWidth: 0,
          },
          multiline && [growing, { minHeight: 110, textAlignVertical: 'top' }],
          style,
        ]}
      />
    </FieldFrame>
  );
}
