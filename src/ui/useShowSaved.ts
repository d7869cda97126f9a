import { useQueryClient, type QueryKey } from '@tanstack/react-query';

type Records = { id: string }[];

/**
 * Shows a record in its lists as it was just saved. They are read again, but on a slow line somebody opens it before,
 * and would write on from what it said earlier.
 */
export function useShowSaved() {
  const cache = useQueryClient();
  return (queryKey: QueryKey, id: string, saved: object) => {
    const withSaved = (all: Records) => all.map(item => (item.id === id ? { ...item, ...saved } : item));
    cache.setQueriesData<Records | { items: Records }>(
      { queryKey },
      all => all && (Array.isArray(all) ? withSaved(all) : { ...all, items: withSaved(all.items) }),
    );
  };
}
