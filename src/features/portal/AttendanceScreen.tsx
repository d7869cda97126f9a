/*
 * Shows one child's attendance: figures for the rate and the counts, a line about today and the
 * latest entries of the day list. Everything comes from a single query keyed by the student, so
 * choosing another child reads under another key. The summary may be null, and then the figures
 * and the footer about absences are left out while today and the days are still drawn. Status
 * codes become words and colours through statusOf, with a fallback for codes it does not know.
 */
import { useQuery } from '@tanstack/react-query';
import { View } from 'react-native';
import { portal } from '@/client/endpoints/app';
import { statusOf } from '@/features/attendance/marks';
import { useI18n } from '@/i18n/app';
import { shortDate } from '@/ui/dates';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { space } from '@/ui/tokens';
import { dotted } from '@/ui/words';
import { Pending } from './Pending';
import { percentOf } from './results/results';
import { Siblings } from './Siblings';

interface Summary {
  /**
   * Out of 100, as the limits of 90 and 80 in Figures take it.
   */
  attendancePercent: number;
  present: number;
  absent: number;
  late: number;
  /** Days in a row, up to the latest. */
  consecutiveAbsences: number;
}

interface Day {
  id: string;
  date: string;
  status: string;
  /** It does not count towards the rate. */
  discounted: boolean;
  /**
   * Shown only when the day is discounted, and then in place of the note.
   */
  discountedReason: string | null;
  note: string | null;
}

interface ChildAttendance {
  /**
   * Null leaves out the figures, so it must not be read as a rate of zero.
   */
  summary: Summary | null;
  /** "CLOSED", "MARKED", or anything else while the register is not in. */
  today: { state: string; reason?: string | null; status?: string | null };
  days: Day[];
}

/**
 * The cut is made from the front of the days as they come. Nothing here sorts them, so the order
 * of the reply decides which thirty are seen.
 */
const SHOWN_DAYS = 30;

/** How often a child was at school, today and so far this year. */
export function AttendanceScreen({ studentId }: { studentId: string }) {
  const { t, locale } = useI18n();
  const attendance = useQuery({
    queryKey: ['portal', 'attendance', studentId],
    // The type argument only states the shape that is expected; nothing here checks the reply
    // against it.
    queryFn: () => portal.attendance<ChildAttendance>(studentId),
  });
  /** A mark that the app doesn't know yet stands as it comes. */
  const nameOf = (status = '') => {
    // An unknown code has no mark, so the code itself is returned and its pill gets no tone. A
    // missing status counts as an empty string.
    const mark = statusOf(status);
    return mark ? t(mark.label) : status;
  };
  // Only CLOSED and MARKED are tested, so a new state falls to "not yet" and does not break the
  // line. A null reason or status becomes an empty string, because the translation expects a value
  // to fill in.
  const todayLine = ({ state, reason, status }: ChildAttendance['today']) =>
    state === 'CLOSED'
      ? t('family.todayClosed', { reason: reason ?? '' })
      : state === 'MARKED'
        ? t('family.todayMarked', { status: nameOf(status ?? '') })
        : t('family.todayNotYet');

  // The footer speaks of absences in a row, so it begins at two: a count of 1 shows nothing. For a
  // discounted day the detail says that it is not counted, with the reason if there is one, and
  // the pill turns neutral whatever the status, so an absence that does not count is not coloured
  // as one that does.
  return (
    <Screen title={t('family.attendanceTitle')} shows={[attendance]}>
      <Siblings studentId={studentId} />
      <Pending query={attendance}>
        {({ summary, today, days }) => (
          <>
            {summary && <Figures summary={summary} />}
            <Section
              footer={
                summary && summary.consecutiveAbsences > 1
                  ? t('family.inARow', { count: summary.consecutiveAbsences })
                  : undefined
              }
            >
              <Row icon="calendar" title={todayLine(today)} />
            </Section>
            <Section title={t('family.recentDays')}>
              {days.length === 0 && <Row title={t('family.noDays')} />}
              {days.slice(0, SHOWN_DAYS).map(({ id, date, status, discounted, discountedReason, note }) => (
                <Row
                  key={id}
                  title={shortDate(date, locale)}
                  detail={(discounted ? dotted(t('family.notCounted'), discountedReason) : note) || undefined}
                  accessory={
                    <Pill label={nameOf(status)} tone={discounted ? 'neutral' : statusOf(status)?.tone} />
                  }
                />
              ))}
            </Section>
          </>
        )}
      </Pending>
    </Screen>
  );
}

/**
 * The rate is positive from 90, caution from 80 up to just below 90 and critical under 80: 90 is
 * positive, 89.9 is caution and 79 is critical. Absent and late are neutral at 0 and take their
 * colour from the first day on.
 */
function Figures({ summary: { attendancePercent, present, absent, late } }: { summary: Summary }) {
  const { t } = useI18n();
  return (
    <View style={{ gap: space.md }}>
      <StatRow>
        <Stat
          icon="check"
          label={t('family.rate')}
          value={percentOf(attendancePercent)}
          tone={attendancePercent >= 90 ? 'positive' : attendancePercent >= 80 ? 'caution' : 'critical'}
        />
        <Stat icon="people" label={t('family.present')} value={present} tone="positive" />
      </StatRow>
      <StatRow>
        <Stat
          icon="warning"
          label={t('family.absent')}
          value={absent}
          tone={absent > 0 ? 'critical' : 'neutral'}
        />
        <Stat icon="calendar" label={t('family.late')} value={late} tone={late > 0 ? 'caution' : 'neutral'} />
      </StatRow>
    </View>
  );
}
