import { keepPreviousData, queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { timetable } from '@/client/endpoints/timetable';
import type { TimetableWeek } from './week';

/** A class's week, or the one of whoever asks. */
export type WeekView = 'class' | 'mine';

export const weekOf = (versionId: string, view: WeekView, sectionId: string) =>
  queryOptions({
    queryKey: ['timetable', versionId, view, ...(view === 'class' ? [sectionId] : [])],
    queryFn: () =>
      view === 'mine'
        ? timetable.myWeek<TimetableWeek>(versionId)
        : timetable.classWeek<TimetableWeek>(versionId, sectionId),
    retry: false,
  });

/** The week on screen. Those of the classes beside it are fetched ahead, so that going through them never waits. */
export function useWeek(
  versionId: string | undefined,
  view: WeekView,
  classes: readonly { id: string }[] | undefined,
  sectionId: string,
) {
  const cache = useQueryClient();
  const week = useQuery({
    ...weekOf(versionId ?? '', view, sectionId),
    enabled: !!versionId && (view === 'mine' || !!sectionId),
    // Only its days are shown meanwhile, so that they stay under the finger.
    placeholderData: keepPreviousData,
  });

  const place = classes?.findIndex(({ id }) => id === sectionId) ?? -1;
  const before = classes?.[place - 1]?.id;
  const after = classes?.[place + 1]?.id;
  const isThere = view === 'class' && week.isSuccess && !week.isPlaceholderData;
  useEffect(() => {
    if (!isThere || !versionId) return;
    for (const id of [after, before]) {
      if (id) void cache.prefetchQuery({ ...weekOf(versionId, 'class', id), staleTime: 60_000 });
    }
  }, [cache, isThere, versionId, before, after]);
  return week;
}
