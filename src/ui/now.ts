import { useEffect, useState, useSyncExternalStore } from 'react';
import { AppState } from 'react-native';
import { localDate, presentMoment } from '@/device/clock';
import { msToNextMinute } from '@/domain/schoolClock';

/** A conversation has the day beside each of its messages: all of them look at one clock. */
const watchers = new Set<() => void>();
let stopClock = () => {};

/** Tells the watchers with every minute and when the app is opened again; gives the way to stop it. */
function startClock() {
  let timer: ReturnType<typeof setTimeout>;
  const wait = () => {
    clearTimeout(timer);
    timer = setTimeout(tell, msToNextMinute(presentMoment()));
  };
  const tell = () => {
    for (const look of watchers) look();
    wait();
  };
  wait();
  // A phone that was asleep has run no timer.
  const app = AppState.addEventListener('change', state => {
    if (state === 'active') tell();
  });
  return () => {
    clearTimeout(timer);
    app.remove();
  };
}

/** Looks at the clock at once and then whenever it has moved on; gives the way to stop it. */
function watchClock(look: () => void) {
  look();
  if (!watchers.size) stopClock = startClock();
  watchers.add(look);
  return () => {
    watchers.delete(look);
    if (!watchers.size) stopClock();
  };
}

/** The present moment, which moves on with every minute and when the app is opened again. */
export function useNow(): Date {
  const [now, setNow] = useState(presentMoment);
  useEffect(() => watchClock(() => setNow(presentMoment())), []);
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
