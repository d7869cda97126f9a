/*
 * Sets text in the kit's type sizes and palette colours. A tone is looked up in TONES for the name
 * of a palette colour, so callers name a role and not a colour.
 */
import { useWindowDimensions } from 'react-native';
import { PlatformText, type PlatformTextProps } from '@/device/PlatformText';
import { type, usePalette, type Palette, type TypeVariant } from '@/ui/tokens';

const TONES = {
  label: 'label',
  secondary: 'secondaryLabel',
  tertiary: 'tertiaryLabel',
  accent: 'accent',
  positive: 'positive',
  caution: 'caution',
  critical: 'critical',
  onAccent: 'onAccent',
} as const satisfies Record<string, keyof Palette>;
export type TextTone = keyof typeof TONES;

/** How many lines large letters need for the words that take so many in the usual size. */
export function useLines() {
  const { fontScale } = useWindowDimensions();
  // Rounded up: two lines at a font scale of 1.3 make 2.6, so three.
  return (lines: number) => Math.ceil(lines * fontScale);
}

export type TextProps = PlatformTextProps & { variant?: TypeVariant; tone?: TextTone };

export function Text({ variant = 'body', tone = 'label', style, ...rest }: TextProps) {
  const palette = usePalette();
  // The caller's style comes last and may override both the variant and the tone.
  return <PlatformText {...rest} style={[type[variant], { color: palette[TONES[tone]] }, style]} />;
}
