/*
 * Handles requests for leave from asking to deciding, along with the kinds of leave and the
 * opening of a year. Requests stand newest first in one shared list, which each route filters for
 * its reader. A request starts as REQUESTED and changes state only through decide, whether the
 * office answers it or the person cancels it. Opening a year records who has been given days of
 * which kind.
 */
import { randomUUID } from 'node:crypto';
import { decideLeaveRequestSchema, leaveTypeSchema, requestLeaveSchema } from '@/schemas';
import { fields, find, may, refuse, type Area } from '../../area';
import type { Account } from '../../data/accounts';
import { departmentsOf } from '../../data/departments';
import { employeeOf, employeesOf, isEmployed } from '../../data/employees';
import { leaveOf, workingDaysBetween, type LeaveRequest } from '../../data/leave';

/** Time off: what people ask for, what the office says to it, and each year's days of it. */
const leave: Area = school => {
  const { records, get, post } = school;
  const employees = employeesOf(school);
  const { types, requests } = leaveOf(school);
  /** Everybody who has been given their days of a kind in a year. */
  const balances = new Set<string>();

  // The two ids are taken out and replaced by readable details, so both must still be found in
  // their lists. Days are written as text with two decimals: three working days give '3.00'.
  const describe = ({ staffId, typeId, ...request }: LeaveRequest) => {
    const { fullName, employeeNumber, jobTitle } = find(employees, staffId);
    const { name, isPaid } = find(types, typeId);
    return {
      ...request,
      staffName: fullName,
      staff: { employeeNumber, jobTitle },
      type: { name, isPaid },
      days: `${workingDaysBetween(request.startsOn, request.endsOn)}.00`,
    };
  };

  /** Heads see what their own department asks for. */
  const seenBy = (account: Account) => {
    // Without the full right, a person sees requests from the departments they head, and none if
    // they head none. Staff carry their department by name, so the match is on the name and not on
    // an id.
    if (may(account, 'staff:view', 'FULL')) return requests;
    const led = departmentsOf(school).filter(({ headId }) => headId === account.id);
    return requests.filter(({ staffId }) =>
      led.some(({ name }) => name === find(employees, staffId).department),
    );
  };

  get('/hr/leave', { query: fields('status'), can: 'staff:view' }, ({ account, query }) => ({
    items: seenBy(account)
      .filter(({ status }) => !query.status || status === query.status)
      .map(describe),
  }));
  get('/hr/leave/mine', ({ account }) => ({
    items: requests.filter(({ staffId }) => staffId === account.personId).map(describe),
  }));

  post('/hr/leave', { body: requestLeaveSchema }, ({ account, body }) => {
    const own = employeeOf(school, account) ?? refuse('CONFLICT', 'You have no staff record yet.');
    const { startsOn, endsOn, reason } = body;
    // A span without a single working day is refused.
    if (!workingDaysBetween(startsOn, endsOn)) refuse('CONFLICT', 'Nobody works on those days.');
    // The kind is looked up rather than copied from the body, so an unknown one is refused before
    // anything is stored.
    const request: LeaveRequest = {
      id: randomUUID(),
      staffId: own.id,
      typeId: find(types, body.typeId, 'kind of leave').id,
      ...{ startsOn, endsOn, reason },
      status: 'REQUESTED',
    };
    requests.unshift(request);
    return describe(request);
  });

  // Both an answer and a cancellation pass through here, so whichever comes first is final: leave
  // that was approved can no longer be cancelled by this route. The stored request is changed in
  // place.
  const decide = (request: LeaveRequest, answer: Pick<LeaveRequest, 'status' | 'decisionNote'>) => {
    if (request.status !== 'REQUESTED') refuse('CONFLICT', 'Somebody has decided this already.');
    return describe(Object.assign(request, answer));
  };
  post(
    '/hr/leave/:id/decide',
    { can: ['staff:update', 'FULL'], body: decideLeaveRequestSchema },
    ({ params, body }) => decide(find(requests, params.id, 'request'), body),
  );
  post('/hr/leave/:id/cancel', ({ account, params }) => {
    // The search covers the caller's own requests alone, so another person's id is not found.
    const own = requests.filter(({ staffId }) => staffId === account.personId);
    return decide(find(own, params.id, 'request'), { status: 'CANCELLED' });
  });

  get('/hr/leave/types', () => ({ items: types }));
  post('/hr/leave/types', { can: ['staff:create', 'FULL'], body: leaveTypeSchema }, ({ body }) => {
    // The code tells the kinds apart and must be unique.
    if (types.some(({ code }) => code === body.code)) refuse('CONFLICT', `${body.code} is taken.`);
    types.push({ id: randomUUID(), ...body });
    return types.at(-1);
  });
  post(
    '/hr/leave/open-year/:id',
    { query: fields('previousYearId'), can: ['staff:update', 'FULL'] },
    ({ params, query }) => {
      const year = find(records.years, params.id, 'year');
      if (query.previousYearId) find(records.years, query.previousYearId, 'year');
      // The set ignores keys it already holds, so opening a year twice does no harm. With 40
      // people and 3 kinds the first call creates 120 and the second 0; after a fourth kind is
      // added, the next creates 40.
      const before = balances.size;
      const present = employees.filter(isEmployed);
      for (const member of present)
        for (const type of types) balances.add(`${year.id} ${member.id} ${type.id}`);
      return { created: balances.size - before, staff: present.length, types: types.length };
    },
  );
};

export default leave;
