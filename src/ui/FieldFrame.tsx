import { use, useId, type ReactNode } from 'react';
import { Pressable, View, type ViewStyle } from 'react-native';
import { spokenValue } from '@/device/spoken';
import { OnCard } from '@/ui/Card';
import { InSight } from '@/ui/InSight';
import { tapped } from '@/ui/tapped';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';

export type FrameProps = {
  label?: string;
  required?: boolean;
  hint?: string;
  /** What the value still lacks, for somebody who is writing it; it takes the hint's place. */
  lacking?: string;
  /** What is wrong with the value; it takes the place of both. */
  problem?: string | null;
};

/** What all boxed fields share: the label above and one line below. What is wrong comes into sight. */
export function FieldFrame({
  label,
  required,
  hint,
  lacking,
  problem,
  children,
}: FrameProps & { children: ReactNode }) {
  return (
    <InSight when={problem || lacking} style={{ gap: 6 }}>
      {!!label && (
        <Text variant="footnote" tone="secondary" style={{ fontWeight: '500', marginLeft: 4 }}>
          {label}
          {required && (
            <Text variant="footnote" tone="critical">
              {'\u00A0*'}
            </Text>
          )}
        </Text>
      )}
      {children}
      {!!(problem || lacking || hint) && (
        <Text variant="footnote" tone={problem ? 'critical' : 'secondary'} style={{ marginHorizontal: 4 }}>
          {problem || lacking || hint}
        </Text>
      )}
    </InSight>
  );
}

export function useBox(problem?: string | null, focused = false) {
  const palette = usePalette();
  const isOnCard = use(OnCard);
  return {
    minHeight: 50,
    borderRadius: radius.md,
    borderCurve: 'continuous' as const,
    borderWidth: 1.5,
    borderColor: problem ? palette.critical : focused ? palette.accent : 'transparent',
    backgroundColor: isOnCard ? palette.surfaceRaised : palette.surface,
  };
}

/** A box that opens a sheet or a dialog. */
export function PickBox({
  label,
  shown,
  problem,
  disabled = false,
  onPress,
  style,
  children,
}: {
  label?: string;
  /** The value as it reads, for those who hear the screen. */
  shown?: string;
  problem?: string | null;
  disabled?: boolean;
  onPress: () => void;
  style?: ViewStyle;
  children: ReactNode;
}) {
  const box = useBox(problem);
  const content = useId();
  return (
    <Pressable
      role="button"
      aria-label={label}
      {...spokenValue(shown, content)}
      disabled={disabled}
      onPress={tapped(onPress)}
      style={({ pressed }) => [
        box,
        {
          justifyContent: 'center',
          paddingHorizontal: 14,
          opacity: disabled ? 0.5 : pressed ? 0.7 : 1,
        },
        style,
      ]}
    >
      <View id={content} style={{ flexDirection: 'row', alignItems: 'center', gap: space.sm }}>
        {children}
      </View>
    </Pressable>
  );
}
