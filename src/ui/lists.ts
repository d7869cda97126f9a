import { humanise } from '@/ui/words';

/** A list cut into runs of so many, the last one shorter. */
export const runsOf = <T>(items: readonly T[], length: number): T[][] =>
  Array.from({ length: Math.ceil(items.length / length) }, (_, run) =>
    items.slice(run * length, (run + 1) * length),
  );

/** Records of several lists, each of them once. */
export const onceEach = <Item extends { id: string }>(items: readonly Item[]): Item[] => [
  ...new Map(items.map(item => [item.id, item])).values(),
];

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

/** A record with a value for each of these names. */
export const eachOf = <Name extends string, Value>(names: readonly Name[], read: (name: Name) => Value) =>
  Object.fromEntries(names.map(name => [name, read(name)])) as Record<Name, Value>;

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
