import { useQuery, type QueryKey } from '@tanstack/react-query';
import { useState } from 'react';

/** How many the school sends of such a list unless it is asked for more, and the most that it sends. */
const UNASKED = 25;
const MOST = 100;

/** A list that the school keeps short, the newest first; `more` is for the `ShowMore` below it. */
export function useNewest<Data extends { items: unknown[] }>(
  queryKey: QueryKey,
  read: (take?: number) => Promise<Data>,
) {
  const [wantsMore, setWantsMore] = useState(false);
  const longer = useQuery({ queryKey: [...queryKey, MOST], queryFn: () => read(MOST), enabled: wantsMore });
  const hasMore = wantsMore && !!longer.data;
  const short = useQuery({ queryKey, queryFn: () => read(), enabled: !hasMore });
  return {
    list: hasMore ? longer : short,
    more: {
      hasNextPage: !hasMore && (short.data?.items.length ?? 0) >= UNASKED,
      isFetchingNextPage: longer.isFetching,
      isFetchNextPageError: longer.isError,
      error: longer.error,
      fetchNextPage: () => (wantsMore ? longer.refetch() : setWantsMore(true)),
    },
  };
}
