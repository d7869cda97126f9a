/*
 * Runs both checks on the same error in each case and compares the pair of answers, so a case also
 * fails when the wrong check claims it. The 401 case carries the MFA_REQUIRED code too, yet
 * neither check may claim it.
 */
import { expect, test, vi } from 'vitest';
import { ApiError } from '@/client/http';
import { needsStepUp, needsTwoFactor } from './refusals';

vi.mock('@/device/store', async () => (await import('@/client/testSchool')).memoryStore());

test.each([
  ['a confirmation that ran out', new ApiError(403, 'MFA_REQUIRED', 'Confirm it’s you'), true, false],
  [
    'an owner without a second factor',
    new ApiError(403, 'MFA_REQUIRED', 'Turn on two-factor first'),
    false,
    true,
  ],
  ['a sign-in that asks for its code', new ApiError(401, 'MFA_REQUIRED', 'Enter the code'), false, false],
  ['a missing right', new ApiError(403, 'FORBIDDEN', 'No'), false, false],
  ['nothing', null, false, false],
])('%s', (_, error, stepUp, twoFactor) => {
  expect([needsStepUp(error), needsTwoFactor(error)]).toEqual([stepUp, twoFactor]);
});
