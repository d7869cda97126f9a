/*
 * Stacks a spinner, an icon, a title, a detail and a button in the middle of a section, each only
 * if its prop is given. The parts don't exclude one another: with `loading` and a `title` both are
 * drawn, so the caller decides which state is told. The stack fades in through Rise.
 */
import { View } from 'react-native';
import { Button } from '@/ui/Button';
import { Icon, type IconName } from '@/ui/Icon';
import { Rise } from '@/ui/Rise';
import type { Action } from '@/ui/Section';
import { Spinner } from '@/ui/Spinner';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';

export type StateViewProps = {
  icon?: IconName;
  title?: string;
  detail?: string;
  /**
   * Only its label and its `onPress` are used here; the button looks the same for every state.
   */
  action?: Action;
  loading?: boolean;
};

/** What a page or a section shows while it has nothing else to show: loading, empty or failed. */
export function StateView({ icon, title, detail, action, loading = false }: StateViewProps) {
  const palette = usePalette();
  // These two icons take the critical colour, while the others stay as pale as the spinner.
  const alarming = icon === 'wifiOff' || icon === 'warning';
  return (
    <Rise
      fade
      duration={280}
      style={{
        alignItems: 'center',
        gap: space.sm,
        paddingVertical: space.xxxl,
        paddingHorizontal: space.xl,
      }}
    >
      {loading && <Spinner size="large" color={palette.tertiaryLabel} />}
      {icon && (
        <Icon
          name={icon}
          size={44}
          color={alarming ? palette.critical : palette.tertiaryLabel}
          strokeWidth={1.5}
        />
      )}
      {title && (
        <Text variant="title3" style={{ textAlign: 'center', marginTop: space.xs }}>
          {title}
        </Text>
      )}
      {detail && (
        <Text variant="callout" tone="secondary" style={{ textAlign: 'center' }}>
          {detail}
        </Text>
      )}
      {action && (
        <View style={{ marginTop: space.md }}>
          <Button variant="tinted" label={action.label} onPress={action.onPress} />
        </View>
      )}
    </Rise>
  );
}
