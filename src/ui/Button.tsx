import { createContext, use, useEffect, useEffectEvent, useLayoutEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Icon, type IconName } from '@/ui/Icon';
import { Press, type PressProps } from '@/ui/Press';
import { Text } from '@/ui/Text';
import { space, usePalette, type Palette } from '@/ui/tokens';

export type ButtonVariant = 'filled' | 'tinted' | 'destructive' | 'outline' | 'plain';

const LOOKS: Record<ButtonVariant, { ground?: keyof Palette; content: keyof Palette; outlined?: true }> = {
  filled: { ground: 'action', content: 'onAction' },
  tinted: { ground: 'accentSoft', content: 'accent' },
  destructive: { ground: 'criticalSoft', content: 'critical' },
  outline: { content: 'accent', outlined: true },
  plain: { content: 'accent' },
};

export type ButtonProps = {
  label: string;
  onPress?: () => void;
  busy?: boolean;
  /** People may go on filling in the sheet above it while it is busy, such as with a preview, which saves nothing. */
  keepsFieldsOpen?: boolean;
  disabled?: boolean;
  variant?: ButtonVariant;
  icon?: IconName;
  /** One of several steps in a row: no larger than a finger needs. */
  compact?: boolean;
  style?: StyleProp<ViewStyle>;
};

/**
 * A form that its buttons save: told while one of them is busy. What is typed or tapped then would not be sent any more,
 * though the form says "saved".
 */
export const SavingContext = createContext<((isSaving: boolean) => void) | null>(null);

/** Whether the form holds a figure that can't be read. Until it can, no button that may get busy sends it. */
export const UnreadContext = createContext(false);

/** How fast a small step follows the one before. */
const STEP_MS = 50;

/** A small step, done again and again for as long as the finger stays on the button. */
export function StepButton(button: ButtonProps & { onPress: () => void }) {
  const [isHeld, setHeld] = useState(false);
  const step = useEffectEvent(button.onPress);
  useEffect(() => {
    if (!isHeld) return;
    const steps = setInterval(() => step(), STEP_MS);
    return () => clearInterval(steps);
  }, [isHeld]);
  return (
    <Button
      compact
      variant="tinted"
      {...button}
      onLongPress={() => setHeld(true)}
      onRelease={() => setHeld(false)}
    />
  );
}

export function Button({
  label,
  onPress,
  onLongPress,
  onRelease,
  busy,
  keepsFieldsOpen = false,
  disabled: isOff = false,
  variant = 'filled',
  icon,
  compact = false,
  style,
}: ButtonProps & Pick<PressProps, 'onLongPress' | 'onRelease'>) {
  const palette = usePalette();
  const isUnread = use(UnreadContext);
  const disabled = isOff || (isUnread && busy !== undefined);
  const tellSaving = use(SavingContext);
  // At once: on a slow phone a step back may follow the tap before an effect has run.
  useLayoutEffect(() => {
    if (!busy || keepsFieldsOpen || !tellSaving) return;
    tellSaving(true);
    return () => tellSaving(false);
  }, [busy, keepsFieldsOpen, tellSaving]);
  const { ground, content, outlined } = LOOKS[variant];
  const color = palette[content] as string;
  return (
    <Press
      onPress={onPress}
      onLongPress={onLongPress}
      onRelease={onRelease}
      disabled={busy || disabled}
      accessibilityLabel={label}
      accessibilityState={{ busy, disabled }}
      style={[
        styles.button,
        compact && styles.compact,
        {
          backgroundColor: ground && (palette[ground] as string),
          borderWidth: outlined ? 1 : 0,
          borderColor: palette.separator,
          opacity: disabled ? 0.4 : 1,
        },
        style,
      ]}
    >
      {/* The spinner covers the label, so that the button keeps its width. */}
      <View style={[styles.content, { opacity: busy ? 0 : 1 }]}>
        {icon && <Icon name={icon} size={19} color={color} strokeWidth={2.1} />}
        <Text
          variant={compact ? 'subhead' : 'headline'}
          // A sentence goes on on a second line before it becomes too small to read.
          numberOfLines={label.length > 30 ? 2 : 1}
          adjustsFontSizeToFit
          minimumFontScale={0.8}
          style={[styles.label, { color }]}
        >
          {label}
        </Text>
      </View>
      {busy && <ActivityIndicator aria-hidden color={color} style={StyleSheet.absoluteFill} />}
    </Press>
  );
}

const styles = StyleSheet.create({
  button: {
    minHeight: 50,
    borderRadius: 14,
    borderCurve: 'continuous',
    paddingVertical: space.xs,
    paddingHorizontal: space.xl,
    justifyContent: 'center',
  },
  compact: { minHeight: 44, paddingHorizontal: space.md },
  content: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.sm },
  label: { flexShrink: 1, fontWeight: '600', textAlign: 'center' },
});
