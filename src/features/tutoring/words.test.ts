/*
 * Checks how amounts are written and which tone an unlisted status gets.
 */
import { expect, it, vi } from 'vitest';
import { birr, bookingTone, packageTone, profileTone } from './words';

vi.mock('@/i18n/app', () => ({ useI18n: vi.fn() }));
vi.mock('@/i18n/web', () => ({ useWebT: vi.fn() }));

it.each([
  [null, '—'],
  [0, '0'],
  [1250, '1,250'],
  [1250.5, '1,250.50'],
  [99.999, '100'],
])('writes %s birr as %s', (amount, text) => expect(birr(amount)).toBe(text));

it('gives a status that it does not know a tone all the same', () => {
  // Plain objects inherit 'constructor', so a lookup that ignored ownership would return a
  // function here.
  expect([bookingTone('constructor'), packageTone('NEW'), profileTone('NEW')]).toEqual([
    'neutral',
    'neutral',
    'accent',
  ]);
});
