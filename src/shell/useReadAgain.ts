import type { RefetchOptions } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { useSchoolClock } from '@/shell/useSchoolClock';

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

interface Reading {
  isEnabled: boolean;
  refetch: (options: RefetchOptions) => unknown;
}

/**
 * Keeps a page true that stays open for days: reads again when somebody returns to the app and when a new day
 * begins at the school.
 */
export function useReadAgain(...readings: Reading[]): void {
  const occasion = `${useSchoolClock().date} ${useReturns()}`;
  const last = useRef(occasion);
  const readNow = useEffectEvent(() => {
    for (const { isEnabled, refetch } of readings) if (isEnabled) void refetch({ cancelRefetch: false });
  });
  useEffect(() => {
    if (last.current === occasion) return;
    last.current = occasion;
    readNow();
  }, [occasion]);
}
