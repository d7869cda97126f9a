/** A list that the school takes only as a whole: as it is to be, and as it was when the changes to it were begun. */
export interface ListEdits<Edited, Held> {
  list: readonly Edited[];
  begun: readonly Held[];
  /** As it was last sent, whether or not an answer came. */
  sent?: readonly Edited[];
}

/**
 * What is to be saved, given what the school holds `now`. What colleagues have added, changed or removed since the
 * beginning stays so, unless it was changed here, too, and so does their order; `wordsOf` says what can be changed of an
 * item.
 */
export function wholeList<Held extends { id: string }, Edited extends { id?: string; key?: string }>(
  { list, begun, sent = [] }: ListEdits<Edited, Held>,
  now: readonly Held[],
  wordsOf: (item: Held | Edited) => string,
): ((Held | Edited) & { id?: string })[] {
  const withId = (items: readonly Held[], id?: string) => items.find(item => item.id === id);
  const added = now.filter(({ id }) => !withId(begun, id));
  const kept = list.flatMap(item => {
    // An earlier save may have added it, though its answer was lost, and in other words.
    if (!item.id) {
      const words = [item, ...sent.filter(({ key }) => key === item.key)].map(wordsOf);
      return { ...item, id: added.find(other => words.includes(wordsOf(other)))?.id };
    }
    const [before, held] = [withId(begun, item.id), withId(now, item.id)];
    if (!before || wordsOf(before) !== wordsOf(item)) return { ...item, id: held?.id };
    return held ?? [];
  });
  const others = added.filter(({ id }) => !kept.some(item => item.id === id));
  const whole = [...kept, ...others];
  const stillHere = begun.filter(({ id }) => list.some(item => item.id === id));
  const isMoved = list.filter(({ id }) => id).some(({ id }, place) => id !== stillHere[place]?.id);
  // What an earlier save from here has added has its place in this list.
  const order = now.filter(({ id }) => withId(begun, id) || withId(others, id));
  return isMoved ? whole : inOrder(whole, order);
}

/** What the order doesn't have stays behind what it was put behind. */
function inOrder<Item extends { id?: string }>(items: readonly Item[], order: readonly { id: string }[]) {
  let place = -1;
  return items
    .map(item => {
      const at = order.findIndex(({ id }) => id === item.id);
      if (at >= 0) place = at;
      return { item, place };
    })
    .sort((one, other) => one.place - other.place)
    .map(({ item }) => item);
}
