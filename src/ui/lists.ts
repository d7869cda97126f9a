import { useInfiniteQuery, type QueryKey } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { localDate } from '@/device/clock';
import { humanise } from '@/ui/format';

/** Gives a value once it has stopped changing, so that a search is sent when the typing pauses. */
export function useDebounced<T>(value: T, delay = 300): T {
  const [settled, setSettled] = useState(value);
  useEffect(() => {
    const wait = setTimeout(() => setSettled(() => value), delay);
    return () => clearTimeout(wait);
  }, [value, delay]);
  return settled;
}

/** The last answer that came, for what stays to be seen until there is another, however the asking for that ends. */
export function useLatest<T>(answer: T | undefined): T | undefined {
  const [latest, setLatest] = useState(answer);
  if (answer !== undefined && answer !== latest) setLatest(answer);
  return answer ?? latest;
}

/** One page of a long list of the server; pages are counted from 1. */
export interface ListPage<T> {
  items: T[];
  page: number;
  pageSize: number;
  total: number;
}

/** A long list of the server, loaded page by page as the screen asks for more. */
export function usePaged<T>(
  queryKey: QueryKey,
  fetchPage: (page: number) => Promise<ListPage<T>>,
  enabled = true,
) {
  const list = useInfiniteQuery({
    queryKey,
    queryFn: ({ pageParam }) => fetchPage(pageParam),
    initialPageParam: 1,
    getNextPageParam: nextPage,
    enabled,
  });
  const items = list.data?.pages.flatMap(page => page.items);
  return {
    data: items,
    items: items ?? [],
    total: list.data?.pages[0]?.total ?? 0,
    isEnabled: list.isEnabled,
    isFetching: list.isFetching,
    isPending: list.isPending,
    isError: list.isError,
    error: list.error,
    refetch: list.refetch,
    hasNextPage: list.hasNextPage,
    isFetchingNextPage: list.isFetchingNextPage,
    isFetchNextPageError: list.isFetchNextPageError,
    fetchNextPage: list.fetchNextPage,
  };
}

export const nextPage = ({ page, pageSize, total }: ListPage<unknown>) =>
  page * pageSize < total ? page + 1 : undefined;

/** A list cut into runs of so many, the last one shorter. */
export const runsOf = <T>(items: readonly T[], length: number): T[][] =>
  Array.from({ length: Math.ceil(items.length / length) }, (_, run) =>
    items.slice(run * length, (run + 1) * length),
  );

/** The items that share a key stand together; the groups come in the order of their first items. */
export function groupedBy<T>(items: readonly T[], keyOf: (item: T) => string): [T, ...T[]][] {
  const groups = new Map<string, [T, ...T[]]>();
  for (const item of items) {
    const group = groups.get(keyOf(item));
    if (group) group.push(item);
    else groups.set(keyOf(item), [item]);
  }
  return [...groups.values()];
}

/** What is chosen of several, once this one has been tapped: put at the end, or taken out. */
export const toggled = <Item>(chosen: readonly Item[], tapped: Item): Item[] =>
  chosen.includes(tapped) ? chosen.filter(item => item !== tapped) : [...chosen, tapped];

/** A list in which one record, at its place, has changed. */
export const changedAt = <Item extends object>(
  items: readonly Item[],
  place: number,
  changed: Partial<Item>,
): Item[] => items.map((item, index) => (index === place ? { ...item, ...changed } : item));

/** Records by their names, as the options of a field or of chips. */
export const optionsOf = (
  records: readonly ({ id: string } & ({ name: string } | { label: string }))[] = [],
) => records.map(record => ({ value: record.id, label: 'name' in record ? record.name : record.label }));

/** Codes in words, as options. */
export const choicesOf = <const Code extends string>(codes: readonly Code[]) =>
  codes.map(value => ({ value, label: humanise(value) }));

interface ListedClass {
  name: string;
  gradeLevel: { sequence: number };
}

/** The order of classes in every list: the youngest grade first, the classes of a grade by name. */
export const byGrade = (a: ListedClass, b: ListedClass) =>
  a.gradeLevel.sequence - b.gradeLevel.sequence || a.name.localeCompare(b.name);

export const isCurrentYear = (year: { status: string }) => year.status === 'ACTIVE';

/**
 * The term an office screen opens on: the one that holds the day, else the next to start, else the last to
 * end. The homes look back instead, with `currentTerm` of the display helpers.
 */
export function currentTerm<T extends { startsOn: string; endsOn: string }>(
  terms: readonly T[] | null | undefined,
  day = new Date(),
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

export interface LoginRecord {
  hasLogin: boolean;
  active: boolean;
  lastSignedInAt?: string | null;
}

export function loginStatusLine(
  login: LoginRecord | null | undefined,
  writeInstant: (instant: string) => string,
): string {
  if (!login?.hasLogin) return 'No login yet';
  if (!login.active) return 'Login switched off';
  return login.lastSignedInAt
    ? `Signed in ${writeInstant(login.lastSignedInAt)}`
    : 'Login issued, not used yet';
}

/** An amount or mark as the server sends it, as a number; a missing one counts as 0. */
export const asNumber = (value: unknown) => (value === null || value === undefined ? 0 : Number(value));

const INVOICE_STATUS = new Map([
  ['DRAFT', 'Draft'],
  ['ISSUED', 'Unpaid'],
  ['PARTIALLY_PAID', 'Unpaid'],
  ['OVERDUE', 'Overdue'],
  ['PAID', 'Paid'],
  ['WAIVED', 'Waived'],
  ['CANCELLED', 'Cancelled'],
]);

export const invoiceStatusLabel = (status: string) =>
  INVOICE_STATUS.get(status) ?? status.charAt(0) + status.slice(1).toLowerCase().replace(/_/g, ' ');
