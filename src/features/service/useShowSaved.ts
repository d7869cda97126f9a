import { useQueryClient, type QueryKey } from '@tanstack/react-query';

/**
 * Shows a record in its lists as it was just saved. They are read again, but on a slow line somebody opens it before,
 * and would write on from what it said earlier.
 */
export function useShowSaved() {
  const cache = useQueryClient();
  return (queryKey: QueryKey, id: string, saved: object) =>
    void cache.setQueriesData<{ id: string }[]>({ queryKey }, all =>
      all?.map(item => (item.id === id ? { ...item, ...saved } : item)),
    );
}
