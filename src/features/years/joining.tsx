import { useState } from 'react';
import type { AcademicYear } from '@/client/endpoints/academic';
import { utcDate } from '@/device/clock';
import { Banner } from '@/ui/Banner';
import { optionsOf } from '@/ui/lists';
import { useToday } from '@/ui/now';
import { useYears } from '@/ui/schoolYear';
import { SelectField } from '@/ui/SelectField';

/** The next year of those that the school has opened; the first of all, where none is given. */
export const yearAfter = (year: AcademicYear | null | undefined, years: readonly AcademicYear[] = []) =>
  years
    .filter(({ ethiopianYear }) => ethiopianYear > (year?.ethiopianYear ?? 0))
    .sort((a, b) => a.ethiopianYear - b.ethiopianYear)[0];

/**
 * The year that newcomers join: the one that is open on their first day. Where the next one is open by then, too, people
 * choose, for in June some come for the last weeks, and most for September.
 */
export function useJoining(present: AcademicYear | null | undefined) {
  const years = useYears();
  const [day, setDay] = useState(() => utcDate());
  const [chosenId, choose] = useState('');
  const open = (years.data?.items ?? []).filter(({ endsOn }) => endsOn.slice(0, 10) >= day);
  const chosen = open.length > 1 ? open.find(({ id }) => id === chosenId) : (open[0] ?? present);
  return { day, setDay, open, choose, present, year: present && chosen };
}

type JoinedYearProps = Omit<ReturnType<typeof useJoining>, 'setDay'>;

/** Names the year that newcomers join where that is not simply the present one, or lets people choose it. */
export function JoinedYear({ day, open, choose, present, year }: JoinedYearProps) {
  const today = useToday();
  if (present === null) {
    return (
      <Banner
        tone="caution"
        title="No academic year is current"
        detail="There is nothing to enrol into. Open one under Academic years first."
      />
    );
  }
  if (!present) return null;
  if (open.length > 1) {
    return (
      <SelectField
        required
        label="Academic year"
        placeholder="Choose the year they join"
        options={optionsOf(open)}
        value={year?.id}
        onChange={choose}
      />
    );
  }
  if (year?.id === present.id && open.length) return null;
  const isOver = `${present.label} is over${day > today ? ' by then' : ''}`;
  return open.length ? (
    <Banner title={`Joining ${year?.label}`} detail={`${isOver}.`} />
  ) : (
    <Banner
      tone="caution"
      title={isOver}
      detail="Newcomers would join the year that has ended. Open the next one under Academic years first."
    />
  );
}
