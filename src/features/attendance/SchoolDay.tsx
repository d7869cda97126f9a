/*
 * Shows how far the registers of one day have come: a date field, three figures and the classes
 * still outstanding. The day's numbers arrive ready-made through a reading state, and the chosen
 * date belongs to the parent, which hears of changes through onDate. Rows of outstanding classes
 * lead on to the register only if the person may take one and the day shown is today.
 */
import { router } from 'expo-router';
import { useCan } from '@/shell/access';
import { DateField } from '@/ui/DateField';
import { Reading, type ReadingState } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';

/** The registers of one day across the school. */
export interface AttendanceDay {
  /**
   * Shown as a fraction, such as 7/12. These two and the unmarked list arrive separately, and
   * nothing here checks that they add up.
   */
  classesMarked: number;
  classesTotal: number;
  studentsPresent: number;
  /**
   * At 0 the figure for those present becomes a dash, so 0/0 is never shown.
   */
  studentsExpected: number;
  /** None before the first register. */
  attendancePercent: number | null;
  /** The classes without a register. */
  unmarked: { id: string; name: string; enrolledCount: number }[];
}

type SchoolDayProps = {
  of: ReadingState<AttendanceDay>;
  /**
   * Compared with today as plain text, so both must be written in the same format; today is also
   * the latest day the field is given.
   */
  date: string;
  today: string;
  /**
   * May be called with null, so the parent has to decide which day then applies.
   */
  onDate: (date: string | null) => void;
};

export function SchoolDay({ of, date, today, onDate }: SchoolDayProps) {
  // A register is taken on its own day: a row of an earlier one would lead to today's.
  const mayTake = useCan()('attendance:create') && date === today;
  // The percentage is tested against null, so a real 0 reads 0% and only a missing value becomes a
  // dash. When mayTake is false, spreading it adds no props, and the row has neither its value
  // text nor a press handler.
  return (
    <>
      <DateField label="Date" value={date} maximum={today} onChange={onDate} />
      <Reading of={of} loading={3}>
        {({
          classesMarked,
          classesTotal,
          studentsPresent,
          studentsExpected,
          attendancePercent,
          unmarked,
        }) => (
          <>
            <StatRow>
              <Stat
                icon="attendance"
                hue="teal"
                label="Registers taken"
                value={`${classesMarked}/${classesTotal}`}
              />
              <Stat
                icon="people"
                hue="blue"
                label="Present"
                value={studentsExpected > 0 ? `${studentsPresent}/${studentsExpected}` : '—'}
              />
              <Stat
                icon="chart"
                hue="green"
                label="Attendance"
                value={attendancePercent === null ? '—' : `${attendancePercent}%`}
              />
            </StatRow>
            <Section
              title="Not yet marked"
              footer={
                unmarked.length
                  ? 'A register nobody takes is invisible in every report that follows.'
                  : 'Every class has submitted its register.'
              }
            >
              {unmarked.length === 0 && <Row icon="check" hue="green" title="Nothing outstanding." />}
              {unmarked.map(({ id, name, enrolledCount }) => (
                <Row
                  key={id}
                  icon="door"
                  hue="amber"
                  title={name}
                  detail={`${enrolledCount} on the roll`}
                  {...(mayTake && {
                    value: 'Take it',
                    onPress: () => router.push({ pathname: '/attendance', params: { section: id } }),
                  })}
                />
              ))}
            </Section>
          </>
        )}
      </Reading>
    </>
  );
}
