/*
 * Shows the chosen option's label in a box and opens the list of options in a sheet when the box
 * is pressed. The choice isn't kept here: the sheet gets the caller's `onChange` directly, and the
 * box shows a new label once `value` has changed.
 */
import { FieldFrame, PickBox } from '@/ui/FieldFrame';
import { Icon } from '@/ui/Icon';
import { OptionSheet, type SelectOption } from '@/ui/OptionSheet';
import { Text } from '@/ui/Text';
import { usePalette } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';

export type SelectFieldProps<Value extends string> = {
  /**
   * Names the frame and the box, and is the title of the sheet as well.
   */
  label?: string;
  required?: boolean;
  value?: Value | '' | null;
  options: readonly SelectOption<Value>[];
  onChange: (value: Value) => void;
  placeholder?: string;
  hint?: string;
  problem?: string | null;
  disabled?: boolean;
};

/** A choice from a list that opens in a sheet. */
export function SelectField<Value extends string>({
  label,
  required,
  value,
  options,
  onChange,
  placeholder,
  hint,
  problem,
  disabled,
}: SelectFieldProps<Value>) {
  const palette = usePalette();
  const list = useSheet();
  // A value that matches no option counts as nothing chosen: the box then shows the placeholder in
  // a paler tone, or a dash where there is none.
  const chosen = options.find(option => option.value === value);
  return (
    <FieldFrame label={label} required={required} hint={hint} problem={problem}>
      <PickBox
        label={label}
        shown={chosen?.label ?? placeholder}
        problem={problem}
        disabled={disabled}
        onPress={list.open}
      >
        <Text numberOfLines={2} tone={chosen ? 'label' : 'tertiary'} style={{ flex: 1 }}>
          {chosen?.label ?? placeholder ?? '—'}
        </Text>
        <Icon name="chevronDown" size={18} color={palette.secondaryLabel} />
      </PickBox>
      {list.show((_, close) => (
        <OptionSheet
          onClose={close}
          title={label ?? ''}
          options={options}
          value={value}
          onChange={onChange}
        />
      ))}
    </FieldFrame>
  );
}
