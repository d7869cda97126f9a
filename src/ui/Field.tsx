import { createContext, use, useEffect, useState, type Ref } from 'react';
import { TextInput, type TextInputProps } from 'react-native';
import { growing } from '@/device/growing';
import { useI18n } from '@/i18n/app';
import { FieldFrame, useBox, type FrameProps } from '@/ui/FieldFrame';
import { FIGURES } from '@/ui/figure';
import { type, usePalette } from '@/ui/tokens';
import { useWritten } from '@/ui/written';

/** Some keyboards write a letter once more when the app has changed it under them: "AAB" for "ab". */
const LETTERS = {
  capital: { autoCapitalize: 'characters', of: (text: string) => text.toUpperCase() },
  small: { autoCapitalize: 'none', of: (text: string) => text.toLowerCase() },
} as const;

export type FieldProps = TextInputProps &
  FrameProps & {
    /** The keyboard leaves what is typed as it is: an address, a code, a name that somebody signs in with. */
    verbatim?: boolean;
    /** A code that is told apart by its letters: the page gets it in these, the field shows them once it is left. */
    letters?: keyof typeof LETTERS;
    /** What kind of figure belongs here. A sheet cannot be saved while another text stands in it. */
    figure?: keyof typeof FIGURES;
    /** How many letters the form waits for. Who has begun and written fewer is told. */
    atLeast?: number;
    ref?: Ref<TextInput>;
  };

/** Where a sheet hears of each field whose figure can't be read: it could only be saved as one that nobody wrote. */
export const SlipContext = createContext<((change: 1 | -1) => void) | null>(null);

/** A labelled text input. */
export function Field({
  label,
  required,
  hint,
  problem: objection,
  figure,
  multiline = false,
  verbatim = false,
  letters,
  atLeast = 0,
  onFocus,
  onBlur,
  onChangeText,
  style,
  ...input
}: FieldProps) {
  const palette = usePalette();
  const { t } = useI18n();
  const [focused, setFocused] = useState(false);
  const kind = figure && FIGURES[figure];
  const slip = kind?.isRead(input.value ?? '') === false ? t(kind.advice) : undefined;
  const problem = slip ?? objection;
  const tellSlips = use(SlipContext);
  useEffect(() => {
    if (!slip || !tellSlips) return;
    tellSlips(1);
    return () => tellSlips(-1);
  }, [slip, tellSlips]);
  const box = useBox(problem, focused);
  const markWritten = useWritten(input.value);
  const [typed, setTyped] = useState('');
  const spelling = letters && LETTERS[letters];
  // What the page itself has put there since, such as nothing after a reset, is shown as it is.
  const isAsTyped = spelling && spelling.of(typed) === input.value;
  const length = input.value?.trim().length ?? 0;
  const isShort = length > 0 && length < atLeast;
  return (
    <FieldFrame
      label={label}
      required={required}
      hint={hint}
      lacking={isShort ? t('saving.atLeast', { count: atLeast }) : undefined}
      problem={problem}
    >
      <TextInput
        aria-label={label}
        placeholderTextColor={palette.tertiaryLabel}
        selectionColor={palette.accent}
        autoCapitalize={spelling?.autoCapitalize ?? (verbatim ? 'none' : undefined)}
        autoCorrect={verbatim || letters ? false : undefined}
        keyboardType={kind?.keyboardType}
        {...input}
        value={isAsTyped ? typed : input.value}
        multiline={multiline}
        onChangeText={text => {
          markWritten();
          setTyped(text);
          onChangeText?.(spelling ? spelling.of(text) : text);
        }}
        onFocus={event => {
          setFocused(true);
          onFocus?.(event);
        }}
        onBlur={event => {
          setFocused(false);
          setTyped('');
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
