import { useQueryClient } from '@tanstack/react-query';

/** For a `Screen` of tabs: pulling it down reads again whatever of an area is on it just then. */
export function useShownOf(area: string) {
  const cache = useQueryClient();
  return [{ refetch: () => cache.refetchQueries({ queryKey: [area], type: 'active' }) }];
}
