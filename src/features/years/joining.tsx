import type { AcademicYear } from '@/client/endpoints/academic';
import { localDate } from '@/device/clock';
import { Banner } from '@/ui/Banner';

const isOver = ({ endsOn }: AcademicYear) => endsOn.slice(0, 10) < localDate();

/** The next year of those that the school has opened; the first of all, where none is given. */
export const yearAfter = (year: AcademicYear | null | undefined, years: readonly AcademicYear[] = []) =>
  years
    .filter(({ ethiopianYear }) => ethiopianYear > (year?.ethiopianYear ?? 0))
    .sort((a, b) => a.ethiopianYear - b.ethiopianYear)[0];

/** The year that newcomers join: the present one or, in summer, when that is over, the one after it. */
export const yearToJoin = (present: AcademicYear | null | undefined, years?: readonly AcademicYear[]) =>
  (present && isOver(present) && yearAfter(present, years)) || present;

/** Null where the school has none, undefined while nobody knows. */
type JoinedYearProps = Record<'year' | 'present', AcademicYear | null | undefined>;

/** Names the year that newcomers join when the present one is over, and says where there is none. */
export function JoinedYear({ year, present }: JoinedYearProps) {
  if (year === null) {
    return (
      <Banner
        tone="caution"
        title="No academic year is current"
        detail="There is nothing to enrol into. Open one under Academic years first."
      />
    );
  }
  if (!year || !present || !isOver(present)) return null;
  return year === present ? (
    <Banner
      tone="caution"
      title={`${present.label} is over`}
      detail="Newcomers would join the year that has ended. Open the next one under Academic years first."
    />
  ) : (
    <Banner title={`Joining ${year.label}`} detail={`${present.label} is over.`} />
  );
}
