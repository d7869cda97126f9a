/*
 * Pins down two rules of the leave helpers: how unpaid days are summed and which year counts as
 * the previous one.
 */
import { expect, it } from 'vitest';
import type { LeaveRequest } from '@/client/endpoints/hr';
import { daysOf, leaveYears, unpaidDays } from './leave';

it('adds days that come as text as numbers, and only those that will come off somebody’s pay', () => {
  // The cast allows a partial request holding just the fields that the sum reads.
  const request = (days: number | string, status: string, isPaid: boolean) =>
    ({ days, status, type: { name: '', isPaid } }) as LeaveRequest;
  // 1 + 0.5 = 1.5; the 4 are paid and the 8 already taken, so both stay out. Without conversion
  // the text values would be joined, not added.
  const total = unpaidDays([
    request('1.00', 'APPROVED', false),
    request('0.50', 'APPROVED', false),
    request(4, 'APPROVED', true),
    request(8, 'TAKEN', false),
  ]);
  expect([daysOf(total), daysOf('1.00')]).toEqual(['1.5 days', '1 day']);
});

it('carries days over from the year before the active one, whatever the order of the list', () => {
  const year = (ethiopianYear: number, status = 'COMPLETED') => ({
    id: String(ethiopianYear),
    label: '',
    ethiopianYear,
    status,
  });
  const active = year(2019, 'ACTIVE');
  // The list is out of order on purpose: 2018 must win over 2017, and 2020 lies after the active
  // year.
  expect(leaveYears([year(2020, 'UPCOMING'), active, year(2017), year(2018)])?.previous?.id).toBe('2018');
  expect(leaveYears([year(2020), active])).toEqual({ active, previous: undefined });
  // Without an active year there is no result at all, even though a completed year exists.
  expect(leaveYears([year(2018)])).toBeUndefined();
});
