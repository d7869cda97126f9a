import { schoolClock, type SchoolClockReading } from '@/domain/schoolClock';
import { useSession } from '@/shell/session';
import { useNow } from '@/ui/now';

/** The time at the school, wherever the phone is. */
export function useSchoolClock(timeZone?: string | null): SchoolClockReading {
  const now = useNow();
  const { state } = useSession();
  const ownZone = state.status === 'signed-in' ? state.snapshot.school?.timezone : null;
  return schoolClock(timeZone ?? ownZone, now);
}
