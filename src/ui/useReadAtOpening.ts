import type { QueryKey } from '@tanstack/react-query';
import { useState } from 'react';

/**
 * The reading for a form that is filled once: `useQuery(useReadAtOpening({ … }))`. Each opening reads anew. Neither what
 * an earlier one has left nor its answer, which may still be on its way, is to bring old words back with the next save.
 */
export function useReadAtOpening<Data, Rest extends object = object>(
  reading: Rest & { queryKey: QueryKey; queryFn: () => Promise<Data> },
) {
  const [openedAt] = useState(Date.now);
  return { ...reading, queryKey: [...reading.queryKey, openedAt], gcTime: 0 };
}
