import type { ReactNode } from 'react';
import { Failed } from '@/ui/Failed';
import { SkeletonList } from '@/ui/Skeleton';
import { StateView, type StateViewProps } from '@/ui/StateView';

/** What `useQuery` and `usePaged` give. */
export interface ReadingState<Data> {
  data: Data | undefined;
  error: Error | null;
  isFetching: boolean;
  refetch: () => unknown;
}

export type ReadingProps<Data> = {
  of: ReadingState<Data>;
  /** Drawn instead of the data where there are no records; without it the data says so itself. */
  empty?: StateViewProps;
  /** How to tell, for data that is neither a list nor an answer with `items`. */
  isEmpty?: (data: Data) => boolean;
  /** Drawn while the first answer is awaited: this many rows, or something of the page's own. */
  loading?: number | ReactNode;
  /** What the page calls a failure; the reason stands below it. */
  failed?: string;
  /** A failed re-read takes what is on screen away. Otherwise it stays. */
  strict?: boolean;
  children: (data: Data) => ReactNode;
};

const hasNothing = (data: unknown) => {
  const items = Array.isArray(data) ? data : (data as { items?: unknown } | null)?.items;
  return Array.isArray(items) && items.length === 0;
};

/** What the school was asked for, once it is there; until then how the reading goes. */
export function Reading<Data>({
  of: { data, error, isFetching, refetch },
  empty,
  isEmpty = hasNothing,
  loading = 4,
  failed,
  strict = false,
  children,
}: ReadingProps<Data>) {
  if (error && !isFetching && (strict || data === undefined)) {
    return <Failed error={error} title={failed} retry={refetch} />;
  }
  if (data === undefined) return typeof loading === 'number' ? <SkeletonList rows={loading} /> : loading;
  return empty && isEmpty(data) ? <StateView {...empty} /> : children(data);
}
