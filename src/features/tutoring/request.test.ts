/*
 * Checks the three pure helpers of a lesson request: the weekly slots, the price and the earliest
 * start.
 */
import { expect, it, vi } from 'vitest';
import { earliestStart, priceOf, slotsFor } from './request';

// Vitest lifts these mocks above the imports, so the translation modules are already replaced when
// the helpers load.
vi.mock('@/i18n/app', () => ({ useI18n: vi.fn() }));
vi.mock('@/i18n/web', () => ({ useWebT: vi.fn() }));

// New slots take day 2 × index, modulo 7, from a week that starts on Monday: index 2 gives FRI,
// index 3 gives SUN. A smaller count cuts from the end.
it('keeps the days that a family has chosen when it changes how many there are', () => {
  const twice = [
    { day: 'MON', time: '16:30' },
    { day: 'THU', time: '17:00' },
  ];
  const four = slotsFor(4, twice);
  expect(four.map(({ day }) => day)).toEqual(['MON', 'THU', 'FRI', 'SUN']);
  const one = slotsFor(1, four);
  expect(one).toEqual([twice[0]]);
  expect(slotsFor(3, one).map(({ day }) => day)).toEqual(['MON', 'WED', 'FRI']);
});

// 333 × 90 / 60 is 499.5, which rounds up to 500; a null rate counts as 0.
it.each([
  [250, 90, 375],
  [333, 90, 500],
  [null, 60, 0],
])('asks at %s birr an hour for %s minutes %s birr', (rate, minutes, price) =>
  expect(priceOf(rate, minutes)).toBe(price),
);

// Ethiopia is three hours ahead of UTC: 20:59Z is 23:59 on the same day, 22:30Z is 01:30 on the
// next.
it('starts on the day that it is in Ethiopia', () => {
  expect(earliestStart(new Date('2026-11-24T20:59:00Z'))).toBe('2026-11-24');
  expect(earliestStart(new Date('2026-11-24T22:30:00Z'))).toBe('2026-11-25');
});
