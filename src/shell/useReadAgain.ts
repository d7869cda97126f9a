import { useQueryClient, type QueryKey } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { useSchoolClock } from '@/shell/useSchoolClock';

/** People look away from the app and back all the time: what was read so short a time ago will do. */
const FRESH_MS = 60_000;

/** How often somebody has come back to the app since this was first drawn. */
function useReturns(): number {
  const [count, setCount] = useState(0);
  useEffect(() => {
    const app = AppState.addEventListener('change', state => {
      if (state === 'active') setCount(returns => returns + 1);
    });
    return () => app.remove();
  }, []);
  return count;
}

/**
 * Keeps a page true that stays open for days: what it shows is read again when somebody returns to the app, or to the
 * page from another one, unless that was just done. On a new day at the school it always is.
 */
export function useReadAgain(queryKey: QueryKey): void {
  const cache = useQueryClient();
  const isInSight = useIsFocused();
  const returns = useReturns();
  const { date } = useSchoolClock();
  const readOn = useRef(date);
  const readNow = useEffectEvent(() => {
    const isNewDay = readOn.current !== date;
    readOn.current = date;
    void cache.refetchQueries(
      { queryKey, type: 'active', predicate: query => isNewDay || query.isStaleByTime(FRESH_MS) },
      { cancelRefetch: false },
    );
  });
  useEffect(() => {
    if (isInSight) readNow();
  }, [isInSight, returns, date]);
}
