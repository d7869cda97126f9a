/*
 * Holds the key layout in place: the keys that begin with a school, the exceptions listed in
 * declaration order, and a few exact strings. A new key that does not begin with the school fails
 * the first test until it is listed.
 */
import { expect, it } from 'vitest';
import { CacheKey, schoolCachePattern } from './cacheKeys';

it('keeps what belongs to one school under one beginning, and nothing else', () => {
  // Without its star the pattern for "s1" is the plain prefix `vorl:s1:`, which `startsWith` can
  // test.
  const beginning = schoolCachePattern('s1').replace('*', '');
  const ofTheSchool = Object.entries(CacheKey)
    .filter(([, keyFor]) => keyFor('s1', 'x', 'y').startsWith(beginning))
    .map(([name]) => name);
  const ofNoSchool = Object.keys(CacheKey).filter(name => !ofTheSchool.includes(name));
  expect(ofNoSchool).toEqual([
    'schoolBySlug',
    'schoolByDomain',
    'schoolById',
    'platformSettings',
    'platformDashboard',
    'userSession',
    'userSessionIndex',
    'refreshTokenFamily',
    'loginAttempts',
    'impersonation',
    'rateLimit',
    'webhookIdempotency',
    'requestIdempotency',
  ]);
});

it.each([
  [CacheKey.effectiveSettings('s1'), 'vorl:s1:settings:effective:school'],
  [CacheKey.effectiveSettings('s1', 'b7'), 'vorl:s1:settings:effective:b7'],
  [CacheKey.userSession('u1', 'k2'), 'vorl:session:u1:k2'],
])('%s', (key, expected) => {
  expect(key).toBe(expected);
});
