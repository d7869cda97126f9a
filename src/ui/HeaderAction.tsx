import { useNavigation } from 'expo-router';
import { useEffectEvent, useLayoutEffect } from 'react';
import { Press } from '@/ui/Press';
import { Text, type TextTone } from '@/ui/Text';
import { gutter } from '@/ui/tokens';

export type HeaderActionProps = {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  tone?: TextTone;
};

/** A word to tap at the right of the page's header bar, there for as long as this is drawn on the page. */
export function HeaderAction({ label, onPress, disabled = false, tone = 'accent' }: HeaderActionProps) {
  const navigation = useNavigation();
  const press = useEffectEvent(onPress);
  useLayoutEffect(() => {
    const headerRight = () => (
      <Press onPress={() => press()} disabled={disabled} hitSlop={12}>
        <Text variant="subhead" tone={tone} style={{ fontWeight: '600' }}>
          {label}
        </Text>
      </Press>
    );
    // The phone's own bar keeps this distance from the edge by itself and doesn't know the second option.
    navigation.setOptions({ headerRight, headerRightContainerStyle: { paddingRight: gutter } });
    return () => navigation.setOptions({ headerRight: undefined });
  }, [navigation, label, disabled, tone]);
  return null;
}
