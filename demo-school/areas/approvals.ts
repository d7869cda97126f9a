/*
 * Keeps two made-up leave requests in memory and lets them be listed and decided. The requests are
 * built once when the area is set up; deciding one puts its id into `decided`, which takes it off
 * the list and turns a second decision into a conflict.
 */
import { randomUUID } from 'node:crypto';
import { decideLeaveRequestSchema } from '@/schemas';
import { find, refuse, type Area } from '../area';
import { daysAfter } from '../data/moments';
import { fullName } from '../data/people';

/** Leave that waits in the approvals inbox; what else waits there lies with its own areas. */
const approvals: Area = ({ records, now, get, post }) => {
  const inDays = (count: number) => daysAfter(now(), count);
  const decided = new Set<string>();
  // People are picked by their place, so the staff list needs at least 26 entries. `from` counts
  // days from today and the first day is included in `days`: 6 and 5 give day 6 to day 10, -1 and
  // 2 give yesterday to today.
  const leave = [
    {
      person: records.staff[21],
      type: 'Annual leave',
      from: 6,
      days: 5,
      reason: 'My sister’s wedding in Hawassa.',
    },
    {
      person: records.staff[25],
      type: 'Sick leave',
      from: -1,
      days: 2,
      reason: 'Fever; the doctor’s note follows.',
    },
  ].map(({ person, type, from, days, reason }) => ({
    id: randomUUID(),
    status: 'REQUESTED',
    staffName: fullName(person),
    staff: { employeeNumber: person.employeeNumber, jobTitle: person.jobTitle },
    type: { name: type },
    startsOn: inDays(from),
    endsOn: inDays(from + days - 1),
    days: String(days),
    reason,
  }));
  get('/hr/leave', { can: ['staff:update', 'FULL'] }, () => ({
    items: leave.filter(({ id }) => !decided.has(id)),
  }));
  post(
    '/hr/leave/:id/decide',
    { can: ['staff:update', 'FULL'], body: decideLeaveRequestSchema },
    ({ params }) => {
      const request = find(leave, params.id, 'request');
      if (decided.has(request.id)) refuse('CONFLICT', 'Somebody has decided this already.');
      decided.add(request.id);
      return request;
    },
  );
};

export default approvals;
