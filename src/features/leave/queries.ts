/*
 * Pairs query keys with their fetchers, so screens and save hooks share the same cache entries
 * under the "hr", "leave" prefix.
 */
import { hr, type LeaveRequest } from '@/client/endpoints/hr';
import type { LeaveType } from './leave';

/** What the signed-in person has asked for. */
export const ownLeaveQuery = (staffId?: string) => ({
  queryKey: ['hr', 'leave', 'mine', staffId],
  // The staff id only separates cache entries; it is not passed to the call.
  queryFn: () => hr.myLeave<{ items: LeaveRequest[] }>(),
});

export const leaveTypesQuery = {
  queryKey: ['hr', 'leave', 'types'],
  queryFn: () => hr.leaveTypes<{ items: LeaveType[] }>(),
};
