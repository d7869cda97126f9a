import { attendance } from '@/client/endpoints/attendance';
import type { SchoolClosure } from '@/features/attendance/Closures';
import type { AttendanceCorrection } from '@/features/attendance/CorrectionCard';

export const closuresQuery = {
  queryKey: ['attendance', 'closures'],
  queryFn: () => attendance.closures<{ items: SchoolClosure[] }>(),
};

/** What was asked to be corrected and stands like this; without a status, all of it. */
export const correctionsQuery = (status: AttendanceCorrection['status'] | '') => ({
  queryKey: ['attendance', 'corrections', status],
  queryFn: () => attendance.corrections<{ items: AttendanceCorrection[] }>(status ? { status } : undefined),
});
