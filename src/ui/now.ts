import { useEffect, useState, useSyncExternalStore } from 'react';
import { AppState } from 'react-native';
import { localDate } from '@/device/clock';
import { msToNextMinute } from '@/domain/schoolClock';

/** Looks at the clock at once, with every minute and when the app is opened again; gives the way to stop it. */
function watchClock(look: () => void) {
  let timer: ReturnType<typeof setTimeout>;
  const read = () => {
    clearTimeout(timer);
    look();
    timer = setTimeout(read, msToNextMinute());
  };
  read();
  // A phone that was asleep has run no timer.
  const app = AppState.addEventListener('change', state => {
    if (state === 'active') read();
  });
  return () => {
    clearTimeout(timer);
    app.remove();
  };
}

/** The present moment, which moves on with every minute and when the app is opened again. */
export function useNow(): Date {
  const [now, setNow] = useState(() => new Date());
  useEffect(() => watchClock(() => setNow(new Date())), []);
  return now;
}

/** The present day by this phone's calendar, or by `utcDate`, also on a page that has been open since yesterday. */
export const useToday = (dateOf: () => string = localDate) =>
  useSyncExternalStore(watchClock, () => dateOf());

/** The day that a page shows, a way to pick another, and the present one, which it follows until then. */
export function useShownDay(dateOf?: () => string) {
  const today = useToday(dateOf);
  const [picked, setPicked] = useState<string | null>(null);
  const show = (day: string | null) => setPicked(day === today ? null : day);
  return [picked ?? today, show, today] as const;
}
