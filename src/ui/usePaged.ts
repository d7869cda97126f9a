import { useInfiniteQuery, type QueryKey } from '@tanstack/react-query';
import { onceEach } from '@/ui/lists';

/** One page of a long list of the server; pages are counted from 1. */
export interface ListPage<T> {
  items: T[];
  page: number;
  pageSize: number;
  total: number;
}

/** A long list of the server, loaded page by page as the screen asks for more. */
export function usePaged<T extends { id: string }>(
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
  // What came to the top since the first page was read pushes rows onto the next one, where they are met again.
  const items = list.data && onceEach(list.data.pages.flatMap(page => page.items));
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
