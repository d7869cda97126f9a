/*
 * A one-line search field whose text lives with the caller. Typing and the clear button both go
 * out through `onChangeText`, and what is shown changes only when the caller passes the new text
 * back as `value`. Autocorrection and capital letters are off, so a query stays as it was typed.
 */
import type { Ref } from 'react';
import { Pressable, StyleSheet, TextInput, View } from 'react-native';
import { tap } from '@/device/haptics';
import { Icon } from '@/ui/Icon';
import { radius, usePalette } from '@/ui/tokens';

export type SearchBarProps = {
  value: string;
  onChangeText: (text: string) => void;
  /**
   * Also read out as the field's accessible name, so without it a screen reader gets no name from
   * here.
   */
  placeholder?: string;
  autoFocus?: boolean;
  ref?: Ref<TextInput>;
};

export function SearchBar({ value, onChangeText, placeholder, autoFocus, ref }: SearchBarProps) {
  const palette = usePalette();
  return (
    <View style={[styles.bar, { backgroundColor: palette.surfaceMuted }]}>
      <Icon name="search" size={17} color={palette.secondaryLabel} strokeWidth={2.2} />
      <TextInput
        ref={ref}
        value={value}
        onChangeText={onChangeText}
        placeholder={placeholder}
        placeholderTextColor={palette.secondaryLabel}
        selectionColor={palette.accent}
        aria-label={placeholder}
        autoFocus={autoFocus}
        autoCorrect={false}
        autoCapitalize="none"
        returnKeyType="search"
        clearButtonMode="never"
        style={[styles.input, { color: palette.label }]}
      />
      {value !== '' && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Clear"
          hitSlop={10}
          onPress={() => {
            tap();
            // Takes the same path as typing. Once the caller hands back the empty text, this
            // button goes too.
            onChangeText('');
          }}
        >
          <Icon name="close" size={17} color={palette.secondaryLabel} />
        </Pressable>
      )}
    </View>
  );
}

/**
 * `minWidth: 0` lets the input shrink beside the icons, and `outlineWidth: 0` takes away the focus
 * ring that a browser would draw.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 40,
    paddingHorizontal: 10,
    borderRadius: radius.md,
    borderCurve: 'continuous',
  },
  input: {
    flex: 1,
    minWidth: 0,
    fontSize: 17,
    letterSpacing: -0.4,
    paddingVertical: 8,
    paddingHorizontal: 0,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
});
