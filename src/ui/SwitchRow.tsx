/*
 * Shows a title and a detail beside a switch, as a bare row or on a card. The row keeps no state:
 * the switch shows `value`, and a flip passes the new one to `onChange`, which the caller must
 * store for the switch to stay flipped.
 */
import { StyleSheet, Switch, View } from 'react-native';
import { tap } from '@/device/haptics';
import { Card } from '@/ui/Card';
import { nextTapIsMeant } from '@/ui/tapped';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';

export type SwitchRowProps = {
  title: string;
  detail?: string;
  value: boolean;
  onChange: (value: boolean) => void;
  /**
   * Dims the whole row and locks the switch.
   */
  disabled?: boolean;
};

/** Something that is on or off, on a card of its own among the fields of a form. */
export const SwitchField = (row: SwitchRowProps) => (
  <Card padded={false}>
    <SwitchRow {...row} />
  </Card>
);

/** The same as a row among others. */
export function SwitchRow({ title, detail, value, onChange, disabled = false }: SwitchRowProps) {
  const palette = usePalette();
  // Goes to the switch under two prop names below, so that both platforms draw the same thumb in
  // the on state.
  const thumb = value ? '#FFFFFF' : '#F4F4F5';
  return (
    <View
      style={{
        flexDirection: 'row',
        alignItems: 'center',
        gap: space.md,
        minHeight: 52,
        paddingHorizontal: space.lg,
        paddingVertical: 10,
        opacity: disabled ? 0.55 : 1,
        borderBottomWidth: StyleSheet.hairlineWidth,
        borderBottomColor: palette.separator,
      }}
    >
      <View style={{ flex: 1, gap: 2 }}>
        <Text>{title}</Text>
        {!!detail && (
          <Text variant="footnote" tone="secondary">
            {detail}
          </Text>
        )}
      </View>
      <Switch
        aria-label={title}
        value={value}
        disabled={disabled}
        onValueChange={next => {
          // Runs on a flip by the user, not when `value` changes from outside.
          tap();
          nextTapIsMeant();
          onChange(next);
        }}
        trackColor={{ true: palette.positive, false: palette.surfaceMuted }}
        thumbColor={thumb}
        {
          ...{ activeThumbColor: thumb } /* the browser's own name for it */
        }
      />
    </View>
  );
}
