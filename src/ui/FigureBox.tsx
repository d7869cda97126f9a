import { useState, type Ref } from 'react';
import { StyleSheet, TextInput, useWindowDimensions, type TextInputProps } from 'react-native';
import { selecting } from '@/device/selecting';
import { LARGEST, radius, space, usePalette } from '@/ui/tokens';

export type FigureBoxProps = Omit<TextInputProps, 'style'> & {
  /** What the figure is, for those who hear the page. */
  label: string;
  ref?: Ref<TextInput>;
  /** Leaves room for words that say what belongs here. */
  wide?: boolean;
  isWrong?: boolean;
};

/** A small box for a mark or a share at the end of a row. What stands in it is replaced by typing. */
export function FigureBox({
  label,
  editable = true,
  wide = false,
  isWrong = false,
  onBlur,
  ...input
}: FigureBoxProps) {
  const palette = usePalette();
  const [isFocused, setFocused] = useState(false);
  const { fontScale } = useWindowDimensions();
  const growth = Math.min(Math.max(fontScale, 1), LARGEST);
  return (
    <TextInput
      aria-label={label}
      keyboardType="decimal-pad"
      maxLength={6}
      maxFontSizeMultiplier={LARGEST}
      placeholder="—"
      placeholderTextColor={palette.tertiaryLabel}
      selectionColor={palette.accent}
      {...input}
      editable={editable}
      {...selecting(() => setFocused(true))}
      onBlur={event => {
        setFocused(false);
        onBlur?.(event);
      }}
      style={[
        styles.box,
        wide && styles.wide,
        {
          width: (wide ? 88 : 64) * growth,
          color: isWrong ? palette.critical : palette.label,
          backgroundColor: palette.canvas,
          borderColor: isWrong ? palette.critical : isFocused ? palette.accent : palette.separator,
        },
        !editable && styles.dimmed,
      ]}
    />
  );
}

const styles = StyleSheet.create({
  box: {
    height: 44,
    paddingVertical: 0,
    paddingHorizontal: space.xs,
    borderWidth: 1,
    borderRadius: radius.sm,
    fontSize: 17,
    fontVariant: ['tabular-nums'],
    textAlign: 'center',
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  wide: { fontSize: 15 },
  dimmed: { opacity: 0.4 },
});
