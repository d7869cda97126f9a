import { useAddOnce, type ListQuery } from '@/ui/useAddOnce';
import { useChange, type ChangeOptions } from '@/ui/useChange';

interface AdditionOptions<Item, Given, Added> extends ChangeOptions<Given, Added | Item> {
  /** Whether something new in the list is what was to be added. */
  isIt: (item: Item, given: NoInfer<Given>) => boolean;
}

/** A change that adds something to a list, where it is not to stand twice. It is done once it is found there, too. */
export function useAddition<Item extends { id: string }, Added, Given = void>(
  list: ListQuery<Item>,
  add: (given: Given) => Promise<Added>,
  { isIt, ...options }: AdditionOptions<Item, Given, Added>,
) {
  const addOnce = useAddOnce(list);
  return useChange(
    (given: Given) =>
      addOnce(
        () => add(given),
        item => isIt(item, given),
      ),
    options,
  );
}
