/*
 * Feeds errorText one failure per row, with a translator that hands back its key: 'common.offline'
 * and 'common.failed' stand for the app's own words, the school's message passes unchanged, and a
 * changed account gives an empty text.
 */
import { expect, it, vi } from 'vitest';
import { errorText } from './errorText';
import { ApiError } from './http';

vi.mock('@/device/store', async () => (await import('./testSchool')).memoryStore());

it.each([
  ['no connection', new ApiError(0, 'NETWORK', 'offline'), 'common.offline'],
  ['the school’s own words', new ApiError(409, 'CONFLICT', 'That seat is taken.'), 'That seat is taken.'],
  ['an account that changed meanwhile', new ApiError(499, 'STALE_IDENTITY', 'The account changed.'), ''],
  ['an error without words', new ApiError(500, 'X', ''), 'common.failed'],
  ['a fault of the app', new TypeError('x is undefined'), 'common.failed'],
  ['anything else', undefined, 'common.failed'],
])('%s', (_, error, text) => {
  expect(errorText(error, key => key)).toBe(text);
});
