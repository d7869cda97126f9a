/*
 * Shows a calendar day in a box and has it changed through the device's day picker. `DateField`
 * sets the label, hint and problem around `DayBox`, which does the work and also fits into another
 * frame. No day is kept here: it comes in as `value`, and a pick or a clearing goes out through
 * `onChange`.
 */
import { Pressable, View } from 'react-native';
import { localDate } from '@/device/clock';
import { pickDay } from '@/device/dates';
import { useI18n } from '@/i18n/app';
import { dateInLocale, dayIn, platformLocale } from '@/ui/calendar';
import { FieldFrame, PickBox } from '@/ui/FieldFrame';
import { Icon } from '@/ui/Icon';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';

export type DateFieldProps = {
  label?: string;
  required?: boolean;
  /** "YYYY-MM-DD" */
  value?: string | null;
  onChange: (value: string | null) => void;
  hint?: string;
  problem?: string | null;
  minimum?: string;
  maximum?: string;
  clearable?: boolean;
};

/** A day of the calendar. */
export const DateField = ({ required, hint, ...box }: DateFieldProps) => (
  <FieldFrame label={box.label} required={required} hint={hint} problem={box.problem}>
    <DayBox {...box} />
  </FieldFrame>
);

/** The box of a `DateField`, for a field that holds more than a day. */
export function DayBox({
  label,
  value,
  onChange,
  problem,
  minimum,
  maximum,
  clearable = false,
}: Omit<DateFieldProps, 'required' | 'hint'>) {
  const palette = usePalette();
  const { t, locale } = useI18n();
  // A day that `dateInLocale` returns nothing for is shown as it was passed in. Null or an empty
  // string leaves this undefined, which brings up the prompt in the tertiary tone.
  const shown = value ? (dateInLocale(dayIn(value), platformLocale(locale), 'short') ?? value) : undefined;

  const pick = async () => {
    const picked = await pickDay({
      title: label || t('common.pickDate'),
      day: localDate(value ? dayIn(value) : undefined),
      minimum: minimum && localDate(dayIn(minimum)),
      maximum: maximum && localDate(dayIn(maximum)),
      done: t('common.done'),
      cancel: t('common.cancel'),
    });
    // Without a picked day the value stays as it is; null goes out only through the clear button.
    if (picked) onChange(picked);
  };

  return (
    <View style={{ flexDirection: 'row', alignItems: 'center', gap: space.md }}>
      <PickBox label={label} shown={shown} problem={problem} onPress={pick} style={{ flex: 1 }}>
        <Icon name="calendar" size={17} color={palette.accent} />
        <Text numberOfLines={1} tone={shown ? 'label' : 'tertiary'} style={{ flex: 1 }}>
          {shown ?? t('common.pickDate')}
        </Text>
      </PickBox>
      {clearable && !!value && (
        <Pressable role="button" aria-label={t('common.clear')} hitSlop={8} onPress={() => onChange(null)}>
          <Icon name="close" size={22} color={palette.tertiaryLabel} />
        </Pressable>
      )}
    </View>
  );
}
