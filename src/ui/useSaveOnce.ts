import { useRef } from 'react';
import { useAddOnce, type ListQuery } from '@/ui/useAddOnce';
import { useShowSaved } from '@/ui/useShowSaved';

interface Saving<Item, Body> {
  /** Of the record, unless it is new. */
  id?: string;
  list: ListQuery<Item>;
  create: (body: Body) => Promise<unknown>;
  update: (id: string, body: Body) => Promise<unknown>;
  /** Whether a record of the list is what was sent to be created. */
  isIt: (item: Item, sent: Body) => boolean;
}

/**
 * Saves a record as it is written, and gives its id. A new one is created once, also when the answer is lost. What is
 * found in the list only at a later attempt says what was written at an earlier one, so it is changed at once.
 */
export function useSaveOnce<Item extends { id: string }, Body extends object>(saving: Saving<Item, Body>) {
  const { list, create, update, isIt } = saving;
  const id = useRef(saving.id);
  const attempts = useRef<Body[]>([]);
  const addOnce = useAddOnce(list);
  const showSaved = useShowSaved();
  return async (body: Body) => {
    if (!id.current) {
      const isFirst = attempts.current.push(body) === 1;
      let isCreated = false;
      const added = await addOnce(
        async () => {
          const answer = await create(body);
          isCreated = true;
          return answer;
        },
        item => attempts.current.some(sent => isIt(item, sent)),
      );
      id.current = (added as Item | undefined)?.id;
      if (isFirst || isCreated) return id.current!;
    }
    await update(id.current!, body);
    showSaved(list.queryKey, id.current!, body);
    return id.current!;
  };
}
