import { useWindowDimensions, View } from 'react-native';
import { localDate, localTime } from '@/device/clock';
import { pickTime } from '@/device/dates';
import { useI18n } from '@/i18n/app';
import { dateInLocale, instantAt, platformLocale } from '@/ui/calendar';
import { DayBox } from '@/ui/DateField';
import { FieldFrame, PickBox } from '@/ui/FieldFrame';
import { Icon } from '@/ui/Icon';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';

export type DateTimeFieldProps = {
  label?: string;
  required?: boolean;
  /** An instant as the server writes it. */
  value: string | null;
  onChange: (value: string | null) => void;
  hint?: string;
  /** What is wrong with the moment; it takes the hint's place. */
  problem?: string | null;
  clearable?: boolean;
  /** The time a newly chosen day begins with, "HH:MM". */
  defaultTime?: string;
};

/** In letters of the usual size. Where the time leaves less, it stands below. */
const ROOM_FOR_DAY = 140;

/** A day and a time on this phone's clock; the value goes out in UTC. */
export function DateTimeField({
  label,
  required,
  value,
  onChange,
  hint,
  problem,
  clearable,
  defaultTime = '17:00',
}: DateTimeFieldProps) {
  const palette = usePalette();
  const { fontScale } = useWindowDimensions();
  const { t, locale } = useI18n();
  const moment = value ? new Date(value) : null;
  const time = moment ? (dateInLocale(moment, platformLocale(locale), 'time') ?? localTime(moment)) : '--:--';

  const pick = async () => {
    const picked = await pickTime({
      title: label || time,
      time: localTime(moment ?? undefined),
      done: t('common.done'),
      cancel: t('common.cancel'),
    });
    if (picked && moment) onChange(instantAt(localDate(moment), picked));
  };

  return (
    <FieldFrame label={label} required={required} hint={hint} problem={problem}>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: space.sm }}>
        <View style={{ flexGrow: 1, flexShrink: 1, flexBasis: ROOM_FOR_DAY * fontScale }}>
          <DayBox
            label={label}
            problem={problem}
            value={moment && localDate(moment)}
            onChange={day => onChange(day && instantAt(day, moment ? localTime(moment) : defaultTime))}
            clearable={clearable}
          />
        </View>
        <PickBox
          label={`${label ?? ''} ${time}`.trim()}
          problem={problem}
          disabled={!moment}
          onPress={pick}
          style={{ minWidth: 104 }}
        >
          <Icon name="clock" size={16} color={palette.accent} />
          <Text numberOfLines={1} tone={moment ? 'label' : 'tertiary'}>
            {time}
          </Text>
        </PickBox>
      </View>
    </FieldFrame>
  );
}
