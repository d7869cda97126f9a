import { useState } from 'react';

/**
 * Which of a list a page is about: what was tapped, at first the `first` one. That one stays, too, when the list is read
 * again and begins with another: nobody's tap meets a class that they have not seen.
 */
export function useChosen<Item extends { id: string }>(items: readonly Item[] = [], first?: Item) {
  const [id, choose] = useState('');
  const chosen = items.find(item => item.id === id) ?? first ?? items[0];
  if (chosen && chosen.id !== id) choose(chosen.id);
  return [chosen, choose] as const;
}
