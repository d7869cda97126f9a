import type { Focus } from '@/features/portal/dashboard';
import { onceEach } from '@/ui/lists';

/** In whole per cent; none while no register has been taken. */
export const attendanceRate = ({ attendance }: Focus): number | null =>
  attendance?.sessions ? Math.round(attendance.attendancePercent) : null;

/** Whether a family should look at this child first. */
export function needsAttention(focus: Focus): boolean {
  const rate = attendanceRate(focus);
  return focus.work.missing > 0 || (focus.library?.overdue ?? 0) > 0 || (rate !== null && rate < 80);
}

/** What the school says to any of the children, each notice once. */
export function noticesFor(family: readonly (Focus | null | undefined)[]) {
  return onceEach(family.flatMap(focus => focus?.notices ?? [])).slice(0, 4);
}
