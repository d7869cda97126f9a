import { localDate, localTime } from '@/device/clock';

type Words = { title: string; done: string; cancel: string };
/** Days as "YYYY-MM-DD", by this phone's calendar. */
export type DayQuestion = Words & { day: string; minimum?: string; maximum?: string };
/** A time as "HH:MM", by this phone's clock. */
export type TimeQuestion = Words & { time: string };

/** Asks for a day, beginning at the given one; null when the dialog was dismissed. */
export async function pickDay({ day, minimum, maximum, ...words }: DayQuestion): Promise<string | null> {
  const picked = await open('date', midnight(day), words, {
    minimumDate: minimum ? midnight(minimum) : undefined,
    maximumDate: maximum ? midnight(maximum) : undefined,
  });
  return picked && localDate(picked);
}

/** Asks for a time of day, beginning at the given one; null when the dialog was dismissed. */
export async function pickTime({ time, ...words }: TimeQuestion): Promise<string | null> {
  // As hours are written everywhere, see the calendar: halves of the day would be taken for the Ethiopian clock.
  const picked = await open('time', new Date(`${localDate()}T${time}`), words, { is24Hour: true });
  return picked && localTime(picked);
}

const midnight = (day: string) => new Date(`${day}T00:00`);

async function open(
  mode: 'date' | 'time',
  value: Date,
  { done, cancel }: Words,
  options: { minimumDate?: Date; maximumDate?: Date } | { is24Hour: boolean },
) {
  // Loaded when first used: a form has many dates that nobody changes.
  const { DateTimePickerAndroid } = await import('@react-native-community/datetimepicker');
  return new Promise<Date | null>(resolve =>
    DateTimePickerAndroid.open({
      mode,
      value,
      ...options,
      positiveButton: { label: done },
      negativeButton: { label: cancel },
      onValueChange: (_event, date) => resolve(date),
      onDismiss: () => resolve(null),
      onError: () => resolve(null),
    }),
  );
}
