import { useQueryClient, type QueryKey } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';

/** A tab lives on behind the others. Once it is opened again, what it shows is read anew, unless that was just done. */
export function useReadAtReturn(queryKey: QueryKey) {
  const cache = useQueryClient();
  const isOpen = useIsFocused();
  const readNow = useEffectEvent(
    () => void cache.refetchQueries({ queryKey, type: 'active', stale: true }, { cancelRefetch: false }),
  );
  useEffect(() => {
    if (isOpen) readNow();
  }, [isOpen]);
}
