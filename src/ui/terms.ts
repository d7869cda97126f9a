import { localDate, presentMoment } from '@/device/clock';
import { compareNames } from '@/ui/names';

interface ListedClass {
  name: string;
  gradeLevel: { sequence: number };
}

/** The order of classes in every list: the youngest grade first, the classes of a grade by name. */
export const byGrade = (a: ListedClass, b: ListedClass) =>
  a.gradeLevel.sequence - b.gradeLevel.sequence || compareNames(a.name, b.name);

export const isCurrentYear = (year: { status: string }) => year.status === 'ACTIVE';

/**
 * The term an office screen opens on: the one that holds the day, else the next to start, else the last to
 * end. The pages for marks look back instead, with `latestTerm`.
 */
export function currentTerm<T extends { startsOn: string; endsOn: string }>(
  terms: readonly T[] | null | undefined,
  day = presentMoment(),
): T | undefined {
  const today = localDate(day);
  const startOf = (term: T) => term.startsOn.slice(0, 10);
  const endOf = (term: T) => term.endsOn.slice(0, 10);
  const all = terms ?? [];
  const toCome = all.filter(term => startOf(term) > today);
  return (
    all.find(term => startOf(term) <= today && endOf(term) >= today) ??
    first(toCome, (a, b) => startOf(a) < startOf(b)) ??
    first(all, (a, b) => endOf(a) > endOf(b))
  );
}

/** The item that goes before all others; of equals, the one that stands first. */
const first = <T>(items: readonly T[], goesBefore: (a: T, b: T) => boolean): T | undefined =>
  items.reduce<T | undefined>(
    (best, item) => (best === undefined || goesBefore(item, best) ? item : best),
    undefined,
  );

/**
 * The term the pages for marks open on: the one that holds today, else the one that started last, else the
 * first to come. Office screens look ahead instead, with `currentTerm`.
 */
export function latestTerm<T extends { startsOn: string; endsOn: string }>(
  terms: readonly T[] | null | undefined,
): T | undefined {
  const today = localDate();
  const inOrder = [...(terms ?? [])].sort((a, b) =>
    a.startsOn < b.startsOn ? -1 : a.startsOn > b.startsOn ? 1 : 0,
  );
  const started = inOrder.filter(term => term.startsOn.slice(0, 10) <= today);
  return started.find(term => term.endsOn.slice(0, 10) >= today) ?? started.at(-1) ?? inOrder[0];
}
