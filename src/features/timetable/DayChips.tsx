/*
 * A chip for each day turns it on or off and reports a new array, leaving the given one untouched.
 * With 1, 3 and 5 chosen, pressing 2 gives 1, 2, 3, 5; turning off the last one gives an empty
 * array.
 */
import { Chip } from '@/ui/Chip';
import { Flow } from '@/ui/Flow';
import { WEEKDAYS } from './week';

type DayChipsProps = {
  days?: readonly { value: number; label: string }[];
  value: readonly number[];
  /** In the order of the week. */
  onChange: (days: number[]) => void;
};

/** Several days of the week. */
export const DayChips = ({ days = WEEKDAYS, value, onChange }: DayChipsProps) => (
  <Flow>
    {days.map(({ value: day, label }) => (
      <Chip
        key={day}
        label={label}
        selected={value.includes(day)}
        onPress={() =>
          onChange(
            value.includes(day)
              ? value.filter(other => other !== day)
              : [...value, day].sort((a, b) => a - b),
          )
        }
      />
    ))}
  </Flow>
);
