/*
 * Tells a family how often its child was at school, from the days and totals that attendanceOf
 * derives. The route keeps the marked days, counts them by status and lets describeToday say how
 * today stands. absencesInARow and describeToday both read the list from its front, so they need
 * the newest day first.
 */
import { fields, type Area } from '../../area';
import { attendanceOf, type DayAtSchool } from '../../data/attendance';
import { daysAfter } from '../../data/moments';
import { childOf } from '../../data/pupils';

/** How often a child was at school, as its registers say. */
const attendance: Area = school => {
  const { records, now, get } = school;

  get(
    '/portal/children/:id/attendance',
    { query: fields('termId'), can: 'attendance:view' },
    ({ account, params }) => {
      const child = childOf(records, account, params.id);
      const { daysOf, standingOf, closureOn } = attendanceOf(school);
      // Days without a mark go first, which is what allows mark! in all the code below.
      const days = daysOf(child).filter(({ mark }) => mark);
      // Days on which the school was closed stay in the list that is shown, flagged as discounted,
      // but add to none of the counts.
      const counted = days.filter(({ closure }) => !closure);
      const count = (status: string) => counted.filter(({ mark }) => mark!.status === status).length;
      const { sessions, attendancePercent } = standingOf(child);
      // With no sessions there is nothing to sum up, and the summary is null instead of a row of
      // zeros.
      return {
        summary: sessions
          ? {
              sessions,
              attendancePercent,
              present: count('PRESENT'),
              absent: count('ABSENT'),
              late: count('LATE'),
              consecutiveAbsences: absencesInARow(counted),
            }
          : null,
        today: describeToday(daysAfter(now(), 0), days, closureOn),
        days: days.map(({ date, mark, closure }) => ({
          id: mark!.recordId,
          date,
          status: mark!.status,
          discounted: !!closure,
          discountedReason: closure?.reason ?? null,
          note: null,
        })),
      };
    },
  );
};

/**
 * The index of the first day that is not an absence equals the number of absences before it:
 * absent, absent, present gives 2. When no such day exists findIndex returns -1, and the whole
 * length counts.
 */
const absencesInARow = (days: DayAtSchool[]) => {
  const since = days.findIndex(({ mark }) => mark!.status !== 'ABSENT');
  return since < 0 ? days.length : since;
};

function describeToday(
  today: string,
  [latest]: DayAtSchool[],
  closureOn: (date: string) => { reason: string } | null,
) {
  // A closure is asked for first, so it wins even if a mark was written for today. An empty list
  // leaves latest undefined and ends in NOT_YET.
  const closure = closureOn(today);
  if (closure) return { state: 'CLOSED', reason: closure.reason };
  return latest?.date === today ? { state: 'MARKED', status: latest.mark!.status } : { state: 'NOT_YET' };
}

export default attendance;
