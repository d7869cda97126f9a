/*
 * A form for a new bell schedule: a name, the teaching days, whether it is the default, and a list
 * of periods that can be edited, removed and added to. All of it lives as state in the sheet, and
 * a PeriodCard only reports changes upwards. On saving, readSchedule turns what was typed into the
 * body or into a message, and the message is thrown as a FormError. Problems with single periods
 * come back through useRowProblems and are shown on the card concerned.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { timetable } from '@/client/endpoints/timetable';
import { FormError } from '@/client/formError';
import { Button } from '@/ui/Button';
import { isTime } from '@/ui/calendar';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { FieldFrame } from '@/ui/FieldFrame';
import { FieldPair } from '@/ui/FieldPair';
import { Segmented } from '@/ui/Segmented';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useRowProblems } from '@/ui/useRowProblems';
import { useSave } from '@/ui/useSave';
import {
  bellsQuery,
  isFilled,
  lacksName,
  nextPeriod,
  readSchedule,
  STANDARD_DAY,
  type PeriodKind,
  type TypedPeriod,
} from './bellSchedule';
import { DayChips } from './DayChips';

/**
 * The type keeps out unknown kinds, but a kind added to PeriodKind later would not be missed here
 * by the compiler, and has to be added by hand.
 */
const KINDS: { value: PeriodKind; label: string }[] = [
  { value: 'LESSON', label: 'Lesson' },
  { value: 'BREAK', label: 'Break' },
  { value: 'LUNCH', label: 'Lunch' },
  { value: 'ASSEMBLY', label: 'Assembly' },
];

/** Adds a bell schedule to a campus. */
export function BellScheduleSheet({ branchId, onClose }: { branchId: string; onClose: () => void }) {
  const [name, setName] = useState('Standard day');
  const [teachingDays, setTeachingDays] = useState<readonly number[]>([1, 2, 3, 4, 5]);
  const [isDefault, setDefault] = useState(true);
  // Starts as the very STANDARD_DAY array, not a copy, because the sheet's holds compares by
  // identity to see whether the periods were touched.
  const [periods, setPeriods] = useState(STANDARD_DAY);
  // Replaces one period by its key and leaves the other objects as they are. Since map makes a new
  // array, the periods count as touched from the first edit, even if the old text is typed back.
  // Working from the latest state keeps two quick edits from overwriting each other.
  const edit = (key: number, change: Partial<TypedPeriod>) =>
    setPeriods(now => now.map(period => (period.key === key ? { ...period, ...change } : period)));

  const save = useSave({
    list: bellsQuery(branchId),
    // A string from readSchedule is the reason why the schedule cannot be sent, and throwing it
    // ends the body before there is anything to send. Otherwise the result is an object, and its
    // fields are spread in beside the campus and the default flag.
    body: () => {
      const schedule = readSchedule({ name, teachingDays, periods });
      if (typeof schedule === 'string') throw new FormError(schedule);
      return { branchId, isDefault, ...schedule };
    },
    add: timetable.createBellSchedule,
    // Recognised by name alone, within the schedules of this campus; days and periods are not
    // compared.
    isIt: (added, sent) => added.name === sent.name,
    touches: [['timetable']],
    done: 'Bell schedule saved',
    failed: 'Not saved',
    onDone: onClose,
  });
  // Ties a failure under 'periods' to the rows that were remembered, so that problemOf can answer
  // for one period.
  const [problemOf, remember] = useRowProblems(save.failure, 'periods');

  return (
    <Sheet
      onClose={onClose}
      title="Add a bell schedule"
      subtitle="The periods a day is divided into, and which days it applies to."
      holds={periods !== STANDARD_DAY}
      footer={
        <Button
          label="Save the schedule"
          busy={save.busy}
          onPress={() => {
            // Must come before the save, so that the rows noted are those of this press. Rows
            // without content are left out here too, as counting them would shift the positions of
            // those after them.
            remember(periods.filter(isFilled));
            save.run();
          }}
        />
      }
    >
      <Field label="Name" required maxLength={80} value={name} onChangeText={setName} />
      <View style={styles.days}>
        <Text variant="footnote" tone="secondary">
          Teaching days
        </Text>
        <DayChips value={teachingDays} onChange={setTeachingDays} />
      </View>
      <SwitchField
        title="Use this by default"
        detail="The schedule a class gets unless another names it."
        value={isDefault}
        onChange={setDefault}
      />
      <Text variant="footnote" tone="secondary">
        Periods, in order. Breaks and assemblies count — the day has to add up.
      </Text>
      {periods.map(period => (
        <PeriodCard
          key={period.key}
          period={period}
          problem={problemOf(period)}
          onChange={change => edit(period.key, change)}
          onRemove={() => setPeriods(now => now.filter(({ key }) => key !== period.key))}
        />
      ))}
      <Button
        variant="plain"
        icon="plus"
        label="Add a period"
        onPress={() => setPeriods(now => [...now, nextPeriod(now)])}
      />
    </Sheet>
  );
}

/**
 * The card keeps no state: onChange carries just the fields that changed, and the sheet merges
 * them into the period.
 */
type PeriodCardProps = {
  period: TypedPeriod;
  problem?: string;
  onChange: (change: Partial<TypedPeriod>) => void;
  onRemove: () => void;
};

/**
 * Two sorts of problem meet here. A missing label or a malformed time is judged from the text at
 * each render, while the problem passed in comes from the last save and frames both times
 * together.
 */
function PeriodCard({ period, problem, onChange, onRemove }: PeriodCardProps) {
  // Builds either time field. The field name serves both to read the value and as the key of the
  // change, so typing in Ends sends an object with endsAt alone. Five characters are just enough
  // for a time such as 08:30.
  const time = (label: string, field: 'startsAt' | 'endsAt') => (
    <Field
      label={label}
      maxLength={5}
      keyboardType="numbers-and-punctuation"
      value={period[field]}
      onChangeText={text => onChange({ [field]: text })}
      problem={isTime(period[field]) ? undefined : 'HH:MM'}
    />
  );
  return (
    <Card>
      <View style={styles.side}>
        <View style={styles.label}>
          <Field
            label="Label"
            maxLength={40}
            value={period.label}
            onChangeText={label => onChange({ label })}
            problem={lacksName(period) ? 'Needs a label' : undefined}
          />
        </View>
        <Button variant="plain" label="Remove" onPress={onRemove} />
      </View>
      <FieldFrame problem={problem}>
        <FieldPair hinted>
          {time('Starts', 'startsAt')}
          {time('Ends', 'endsAt')}
        </FieldPair>
      </FieldFrame>
      <Segmented options={KINDS} value={period.kind} onChange={kind => onChange({ kind })} />
    </Card>
  );
}

/**
 * The label takes the width that the Remove button leaves, and flex-end lines the button up with
 * the bottom of the field.
 */
const styles = StyleSheet.create({
  days: { gap: space.sm },
  side: { flexDirection: 'row', alignItems: 'flex-end', gap: space.md },
  label: { flex: 1 },
});
