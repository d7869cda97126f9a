/*
 * Pins down what lacking answers first for a claim, with the day fixed at 2026-11-24 so that the
 * results don't depend on the clock.
 */
import { expect, test } from 'vitest';
import { lacking, type Claim } from './claim';

const claim = {
  periods: [{}],
  paidOn: '2026-11-24',
  reference: 'FT',
  slip: { name: 'slip.jpg' },
  needsSlip: true,
} as unknown as Claim;

// Five years before 2026-11-24 is 2021-11-24, which still passes. 2026-02-30 has the right shape
// but is no real day.
test.each<[Partial<Claim>, string | undefined]>([
  [{}, undefined],
  [{ periods: [], reference: '' }, 'pay.choosePeriod'],
  [{ paidOn: '2026-11-25' }, 'pay.badDate'],
  [{ paidOn: '2026-2-3' }, 'pay.badDate'],
  [{ paidOn: '2026-02-30' }, 'pay.badDate'],
  [{ paidOn: '2021-11-24' }, undefined],
  // 24 November by the Ethiopian calendar.
  [{ paidOn: '2019-03-15' }, 'payment.longAgo'],
  [{ reference: ' F ' }, 'pay.badReference'],
  [{ slip: null }, 'pay.noReceipt'],
  [{ slip: null, needsSlip: false }, undefined],
])('%j lacks %s', (change, expected) => {
  expect(lacking({ ...claim, ...change }, '2026-11-24')).toBe(expected);
});
