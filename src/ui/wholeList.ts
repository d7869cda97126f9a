/** A list that the school takes only as a whole: as it is to be, and as it was when the changes to it were begun. */
export interface ListEdits<Edited, Held> {
  list: readonly Edited[];
  begun: readonly Held[];
}

/**
 * What is to be saved, given what the school holds `now`. What colleagues have added, changed or removed since the
 * beginning stays so, unless it was changed here, too; `wordsOf` says what can be changed of an item.
 */
export function wholeList<Held extends { id: string }, Edited extends { id?: string }>(
  { list, begun }: ListEdits<Edited, Held>,
  now: readonly Held[],
  wordsOf: (item: Held | Edited) => string,
): ((Held | Edited) & { id?: string })[] {
  const withId = (items: readonly Held[], id?: string) => items.find(item => item.id === id);
  const added = now.filter(({ id }) => !withId(begun, id));
  const kept = list.flatMap(item => {
    // An earlier save has added it, though its answer was lost.
    if (!item.id) return { ...item, id: added.find(other => wordsOf(other) === wordsOf(item))?.id };
    const [before, held] = [withId(begun, item.id), withId(now, item.id)];
    if (!before || wordsOf(before) !== wordsOf(item)) return { ...item, id: held?.id };
    return held ?? [];
  });
  return [...kept, ...added.filter(({ id }) => !kept.some(item => item.id === id))];
}
