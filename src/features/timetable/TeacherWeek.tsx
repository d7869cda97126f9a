/*
 * Shows for each teacher the days on campus, the lessons and the waiting, with a sum for all of
 * them as the footer. The figures come ready-made in a `TeacherDaysSummary`; only the days saved
 * are worked out here.
 */
import { LongList } from '@/ui/LongList';
import { plural } from '@/ui/numbers';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { dotted } from '@/ui/words';
import { WEEKDAYS } from './week';

/** On how many days the teachers come in. */
export interface TeacherDaysSummary {
  teacherDays: number;
  /** With the same lessons spread over the week. */
  teacherDaysIfSpread: number;
  /** Free periods between two lessons of a teacher. */
  idlePeriods: number;
  teachers: {
    teacherId: string;
    teacherName?: string | null;
    lessons: number;
    /**
     * Numbers as in `WEEKDAYS`; their count is the value at the end of the row.
     */
    days: number[];
    idlePeriods: number;
  }[];
}

/**
 * A teacher with any idle period gets the amber row and the "waits" part; with none, the row is
 * green and that part is left out.
 */
export const TeacherWeek = ({ week }: { week: TeacherDaysSummary }) => (
  <Section title="Teachers' week" footer={summaryOf(week)}>
    <LongList items={week.teachers} keyOf={({ teacherId }) => teacherId}>
      {({ teacherName, lessons, days, idlePeriods }) => (
        <Row
          icon="teacher"
          hue={idlePeriods > 0 ? 'amber' : 'green'}
          title={teacherName ?? 'A teacher'}
          detail={dotted(
            plural(lessons, 'lesson'),
            days.map(day => WEEKDAYS.find(({ value }) => value === day)?.label ?? '').join(', '),
            idlePeriods > 0 && `waits ${idlePeriods}`,
          )}
          value={plural(days.length, 'day')}
        />
      )}
    </LongList>
  </Section>
);

/**
 * With 18 days against 25 it tells of 7 saved and adds the waiting. Without a saving it returns
 * early, with the plain number of days alone.
 */
function summaryOf({ teacherDays, teacherDaysIfSpread, idlePeriods }: TeacherDaysSummary) {
  const saved = teacherDaysIfSpread - teacherDays;
  if (saved <= 0) return `${teacherDays} days on campus.`;
  const waiting =
    idlePeriods > 0
      ? `${idlePeriods} free periods spent waiting between lessons.`
      : 'No waiting between lessons.';
  return `${teacherDays} days on campus instead of ${teacherDaysIfSpread} — ${saved} saved. ${waiting}`;
}
