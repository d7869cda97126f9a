import { useInfiniteQuery, useQuery, type QueryKey } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { useState } from 'react';
import { onceEach } from '@/ui/lists';

/** How many the school sends of such a list unless it is asked for more, and the most that it sends at once. */
const UNASKED = 25;
const MOST = 100;

/** Asks for more than the school sends unasked: those that follow the record with this id, or the newest. */
export type Further = { take: number; cursor?: string };

/** A list that the school keeps short, the newest first; `more` is for the `ShowMore` below it. */
export function useNewest<Item extends { id: string }>(
  queryKey: QueryKey,
  read: (further?: Further) => Promise<{ items: Item[] }>,
) {
  const [wantsMore, setWantsMore] = useState(false);
  const isOpen = useIsFocused();
  const longer = useInfiniteQuery({
    queryKey: [...queryKey, 'further'],
    queryFn: ({ pageParam: cursor }) => read({ take: MOST, cursor }),
    initialPageParam: undefined as string | undefined,
    getNextPageParam: ({ items }) => (items.length < MOST ? undefined : items.at(-1)!.id),
    select: ({ pages }) => ({ items: onceEach(pages.flatMap(({ items }) => items)) }),
    // Under another page it would be read again and again, at its whole length.
    enabled: wantsMore && isOpen,
  });
  const isLonger = wantsMore && !!longer.data;
  const short = useQuery({ queryKey, queryFn: () => read(), enabled: !isLonger });
  return {
    list: isLonger ? longer : short,
    more: isLonger
      ? longer
      : {
          hasNextPage: (short.data?.items.length ?? 0) >= UNASKED,
          isFetchingNextPage: longer.isFetching,
          isFetchNextPageError: longer.isError,
          error: longer.error,
          fetchNextPage: () => (wantsMore ? longer.refetch() : setWantsMore(true)),
        },
  };
}
