import { useEffect, useState } from 'react';
import { AppState } from 'react-native';
import { msToNextMinute, schoolClock, type SchoolClockReading } from '@/domain/schoolClock';
import { useSession } from '@/shell/session';

/** The present moment, which moves on with every minute and when the app is opened again. */
export function useNow(): Date {
  const [now, setNow] = useState(() => new Date());
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const read = () => {
      clearTimeout(timer);
      setNow(new Date());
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
  }, []);
  return now;
}

/** The time at the school, wherever the phone is. */
export function useSchoolClock(timeZone?: string | null): SchoolClockReading {
  const now = useNow();
  const { state } = useSession();
  const ownZone = state.status === 'signed-in' ? state.snapshot.school?.timezone : null;
  return schoolClock(timeZone ?? ownZone, now);
}
