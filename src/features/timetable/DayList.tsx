/*
 * Draws one day of a timetable week as rows, one for each period, with its hours beside it.
 * DayList finds the cell for the day in each period and decides whether the row can be pressed;
 * PeriodRow turns period and cell into text. A press hands the caller a SlotTarget, which gathers
 * the cell with its day and period so that nothing has to be looked up again.
 */
import { StyleSheet, View } from 'react-native';
import { RowFrame } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import { dotted } from '@/ui/words';
import { dayLabel, type TimetableCell, type TimetablePeriod, type TimetableWeek } from './week';

/** The period that a manager tapped in a week that can still be changed. */
export interface SlotTarget {
  cell: TimetableCell;
  dayOfWeek: number;
  /**
   * The id of the period in the week, which is the same for all days; it takes dayOfWeek as well
   * to name a single slot.
   */
  bellPeriodId: string;
  periodLabel: string;
  dayName: string;
}

type DayListProps = {
  week: TimetableWeek;
  day: number;
  /** In a teacher's own week each lesson names its class, not its teacher. */
  showClass: boolean;
  /**
   * Left out for a week that is only to be read: then no row can be pressed.
   */
  onSelect?: (target: SlotTarget) => void;
};

/** One day, period by period. */
export function DayList({ week, day, showClass, onSelect }: DayListProps) {
  // The week's own name for the day comes first; dayLabel steps in when the week does not list
  // that day.
  const dayName = week.days.find(({ dayOfWeek }) => dayOfWeek === day)?.name ?? dayLabel(day);
  return (
    <Section title={dayName}>
      {week.periods.map(period => {
        // Undefined when the period has no cell for this day. The row is drawn all the same, so
        // the day keeps all its periods.
        const cell = period.cells.find(({ dayOfWeek }) => dayOfWeek === day);
        // Needs a handler, a cell and a lesson period. A free cell can be pressed, which is how an
        // empty slot gets selected, but a period without a cell cannot, as there would be nothing
        // to put in the target.
        const select =
          onSelect && cell && period.kind === 'LESSON'
            ? () =>
                onSelect({
                  cell,
                  dayOfWeek: day,
                  bellPeriodId: period.id,
                  periodLabel: period.label,
                  dayName,
                })
            : undefined;
        return (
          <PeriodRow key={period.id} period={period} cell={cell} showClass={showClass} onPress={select} />
        );
      })}
    </Section>
  );
}

type PeriodRowProps = {
  period: TimetablePeriod;
  cell?: TimetableCell;
  showClass: boolean;
  onPress?: () => void;
};

/** The hours stand in a column of their own, so that a day reads from top to bottom at a glance. */
function PeriodRow({ period, cell, showClass, onPress }: PeriodRowProps) {
  const { label, startsAt, endsAt } = period;
  const hours = `${startsAt}–${endsAt}`;
  // Breaks and the like show their label as the main text, so it is not repeated above the hours.
  // The press handler is not passed on here either.
  if (period.kind !== 'LESSON') {
    return (
      <RowFrame leading={<Hours>{hours}</Hours>}>
        <Text variant="subhead" tone="tertiary" style={styles.lesson}>
          {label}
        </Text>
      </RowFrame>
    );
  }
  // A free cell and a missing one come to the same from here on, and both read 'Free'. A lesson
  // without a subject is still a lesson and reads 'Lesson'.
  const lesson = cell && !cell.free ? cell : undefined;
  // The class or the teacher, then the room. For a free period both parts are undefined, and the
  // line below is drawn only if there is some text.
  const where = dotted(showClass ? lesson?.className : lesson?.teacher, lesson?.room);
  return (
    <RowFrame leading={<Hours label={label}>{hours}</Hours>} onPress={onPress}>
      <View style={styles.lesson}>
        <Text variant={lesson ? 'headline' : 'body'} tone={lesson ? 'label' : 'tertiary'}>
          {lesson ? (lesson.subject ?? 'Lesson') : 'Free'}
        </Text>
        {!!where && (
          <Text variant="caption" tone="secondary">
            {where}
          </Text>
        )}
      </View>
    </RowFrame>
  );
}

/**
 * The label is held to one line because the column is narrow and a long one would push the hours
 * down.
 */
const Hours = ({ label, children }: { label?: string; children: string }) => (
  <View style={styles.hours}>
    {label && (
      <Text variant="caption" tone="secondary" numberOfLines={1}>
        {label}
      </Text>
    )}
    <Text variant="caption" tone="secondary">
      {children}
    </Text>
  </View>
);

/**
 * The fixed width makes the lessons start at the same place in all rows, however long the label
 * is; the lesson takes the rest.
 */
const styles = StyleSheet.create({
  hours: { width: 76 },
  lesson: { flex: 1 },
});
