import { useEffect, useState } from 'react';
import { AppState } from 'react-native';
import { msToNextMinute, schoolClock } from '@/domain';
import { useSession } from '@/shell/session';

/** The time at the school, wherever the phone is; it moves on with every minute and when the app is opened again. */
export function useSchoolClock(timeZone?: string | null) {
  const { state } = useSession();
  const zone = timeZone ?? (state.status === 'signed-in' ? state.snapshot.school?.timezone : null);
  const [reading, setReading] = useState(() => schoolClock(zone));

  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const read = () => {
      clearTimeout(timer);
      setReading(schoolClock(zone));
      timer = setTimeout(read, msToNextMinute());
    };
    read();
    const app = AppState.addEventListener('change', state => {
      if (state === 'active') read();
    });
    return () => {
      clearTimeout(timer);
      app.remove();
    };
  }, [zone]);

  return reading;
}
